#include "tessary/dollhouse/items/paint_cannon/PaintBall.h"

#include "engine/animation/Animator.h"
#include "engine/drawing/SortingGroup.h"
#include "engine/drawing/SpriteRenderer.h"
#include "engine/sound/AudioClip.h"
#include "engine/time/Random.h"
#include "engine/time/Time.h"
#include "tessary/shared/audio/AudioController.h"
#include "tessary/shared/ui/scenery/DepthScaler.h"

using engine::Random;
using engine::Time;

namespace Tessary::Dollhouse {

namespace {
const engine::Registered<PaintBall> registered{"PaintBall"};
}

void PaintBall::Fields(engine::FieldVisitor& field) {
    Component::Fields(field);
    field("depthScaler", depthScaler);
    field("spriteRenderer", spriteRenderer);
    field("sortingGroup", sortingGroup);
    field("animator", animator);
    field("splatAnimation", splatAnimation);
    field("splatScale", splatScale);
    field("dripAnimation", dripAnimation);
    field("dripScale", dripScale);
    field("absorbAnimation", absorbAnimation);
    field("absorbScale", absorbScale);
    field("activeTimeBase", activeTimeBase);
    field("activeTimeRandomRange", activeTimeRandomRange);
    field("paintSplatSFX", paintSplatSFX);
    field("disappearSfx", disappearSfx);
}

void PaintBall::SetColor(const engine::Color& color) {
    spriteRenderer->SetColor(color);
}

void PaintBall::SetSortingOrder(int order) {
    sortingGroup->order = order;
}

Routine PaintBall::Live(PaintShot shot) {
    constexpr float ARRIVING = 0.9f;
    const vec3 start = Object().Position();
    for (float time = 0; time < shot.time; time += Time::Delta()) {
        const float share = time / shot.time;
        const vec3 place =
            engine::Mix(start, shot.target, share) + vec3(0, shot.curve.At(share) * shot.height, 0);
        UpdateRotation(place - Object().Position());
        Object().SetPosition(place);
        if (share >= ARRIVING) SetSortingOrder(shot.sortingOrder);
        co_await engine::NextFrame;
    }
    Object().SetPosition(shot.target);
    SetSortingOrder(shot.sortingOrder);
    PlaySplatAnimation(shot.zoneType);
    co_await Seconds(ActiveTime());
    co_await Seconds(PlayDisappearAnimation(shot.zoneType));
    Object().Destroy();
}

void PaintBall::UpdateRotation(vec3 movement) {
    constexpr float TILT = 20;
    if (movement == vec3(0)) return;
    Object().SetRotation(
        engine::FromAngles({TILT, 0, glm::degrees(std::atan2(movement.y, movement.x)) + 180}));
}

void PaintBall::PlaySplatAnimation(CannonZoneType type) {
    // Seen from the front, a splat on the floor is flat.
    constexpr float FLOOR_TILT = 70;
    isSplat = true;
    depthScaler->SetEnabled(false);
    const bool isOnFloor = type == CannonZoneType::Floor;
    Object().SetRotation(
        engine::FromAngles(isOnFloor ? vec3(FLOOR_TILT, 0, Random::Float(0, 360)) : vec3(0)));
    Object().SetLocalScale(splatScale);
    animator->Play(splatAnimation);
    if (!paintSplatSFX.empty()) Shared::AudioController::PlaySoundAt(Random::Pick(paintSplatSFX), Object());
}

float PaintBall::ActiveTime() const {
    const float range = activeTimeRandomRange / 100;
    return activeTimeBase * Random::Float(1 - range, 1 + range);
}

float PaintBall::PlayDisappearAnimation(CannonZoneType type) {
    const bool isOnFloor = type == CannonZoneType::Floor;
    const std::string& animation = isOnFloor ? absorbAnimation : dripAnimation;
    Object().SetLocalScale(isOnFloor ? absorbScale : dripScale);
    animator->Play(animation);
    Shared::AudioController::PlaySoundAt(disappearSfx, Object());
    const float length = animator->Length(animation);
    engine::Tween::Fade(*spriteRenderer, 0, length, {.easing = engine::Ease::InCubic});
    return length;
}

void PaintBall::OnDisable() {
    Object().Destroy();
}

}
