#include "tessary/collection/view/chest/RewardBase.h"

#include "engine/objects/routines/Tween.h"
#include "engine/time/Random.h"
#include "engine/time/Time.h"
#include "tessary/shared/maths/MathHelper.h"

using engine::Random;
using engine::Time;
using engine::Tween;

namespace Tessary::Collection {

void RewardBase::Fields(engine::FieldVisitor& field) {
    Component::Fields(field);
    field("targetScale", targetScale);
    field("flightSpeed", flightSpeed);
    field("flightParabolaHeight", flightParabolaHeight);
    field("flipProgressRequired", flipProgressRequired);
    field("flipDuration", flipDuration);
    field("angleMultiplierMinMax", angleMultiplierMinMax);
    field("angle", angle);
}

void RewardBase::OnDisable() {
    // It can be used again, whatever ended its flight.
    Object().SetActive(false);
}

void RewardBase::Reset() {
    pace = 1;
    isFlipped = false;
    Object().SetLocalAngles(vec3(0));
    if (CanBeFlipped()) SwapToBackSprite();
}

void RewardBase::SetPosition(vec3 start, vec3 target, float height, float arcAngle, float t) {
    Object().SetLocalPosition(Shared::MathHelper::ParabolaRotated(start, target, height, arcAngle, t));
}

void RewardBase::SetScale(float scale, float) {
    Object().SetLocalScale(scale);
}

void RewardBase::FlyToPosition(vec3 target, float delay, Action onComplete) {
    Run(Fly(vec3(vec2(Object().Parent()->ToLocal(target)), 0), delay, std::move(onComplete)));
}

Routine RewardBase::Fly(vec3 target, float delay, Action onComplete) {
    const vec3 start(vec2(Object().LocalPosition()), 0);
    const float arcAngle = Random::Float(angleMultiplierMinMax) >= 0 ? angle : -angle;
    const float height = Random::Float(0.8f, 1.2f) * flightParabolaHeight;
    for (float waited = 0; waited < delay; waited += Time::Delta() * pace) co_await engine::NextFrame;

    OnStartFlight();
    for (float t = 0; t < 1; t += Time::Delta() * flightSpeed * pace) {
        SetPosition(start, target, height, arcAngle, t * t);
        SetScale(targetScale, 1 - (1 - t) * (1 - t));
        if (CanBeFlipped() && t > flipProgressRequired && !std::exchange(isFlipped, true)) Run(Flip());
        co_await engine::NextFrame;
    }
    SetPosition(start, target, height, arcAngle, 1);
    SetScale(targetScale, 1);
    if (CanBeFlipped() && !std::exchange(isFlipped, true)) SwapToFrontSprite();
    OnStopFlight();
    onComplete();
}

Routine RewardBase::Flip() {
    const float halfTurn = flipDuration / 2 / pace;
    co_await Tween::RotateBy(Object(), {0, 90, 0}, halfTurn);
    SwapToFrontSprite();
    co_await Tween::RotateBy(Object(), {0, -90, 0}, halfTurn);
}

}
