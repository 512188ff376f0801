#include "tessary/shared/coins/Coin.h"

#include "engine/drawing/SortingGroup.h"
#include "engine/physics/FallingBody.h"
#include "engine/time/Random.h"
#include "engine/time/Time.h"
#include "tessary/shared/animation/AnimationsHelper.h"
#include "tessary/shared/maths/Bezier.h"

namespace Tessary::Shared {

namespace {

const engine::Registered<Coin> registered{"Coin"};

constexpr float COIN_MOVE_START_SPEED = 1;
constexpr float COIN_MOVE_ACCELERATION_SPEED = 0.4f;
constexpr float MAX_OFFSET_X = 2;
constexpr float MAX_OFFSET_Y = 1;
/// Before everything else on the screen.
constexpr float NearestZ = -9;

vec2 GetRandomOffset() {
    const float x = engine::Random::Float(-MAX_OFFSET_X, MAX_OFFSET_X);
    return {x, engine::Random::Float(-MAX_OFFSET_Y, MAX_OFFSET_Y)};
}

/// Never below the start and never above the target, whichever of them lies higher.
float Between(float start, float target, float value) {
    if (value < start) return start;
    return value > target ? target : value;
}

vec3 ControlPoint(vec3 from, vec3 to, float share, vec2 offset) {
    const vec3 way = engine::Mix(from, to, share);
    return {Between(from.x, to.x, way.x + offset.x), Between(from.y, to.y, way.y + offset.y), way.z};
}

}

void Coin::Fields(engine::FieldVisitor& field) {
    Component::Fields(field);
    field("sortingGroup", sortingGroup);
    field("rigidbody", rigidbody);
}

void Coin::OnWake() {
    initScale = Object().LocalScale();
}

void Coin::SetSortingOrder(int order) {
    sortingGroup->order = order;
}

void Coin::Appear(float time, float delay, Action callback) {
    Shared::AnimationsHelper::Scale(
        Object(), scaleTweenId, initScale, time,
        {.delay = delay, .easing = engine::Ease::InSine, .onEnd = std::move(callback)});
}

void Coin::Hide(float time) {
    Shared::AnimationsHelper::Scale(Object(), scaleTweenId, vec3(0), time);
}

void Coin::ChangeGravity(float gravityScale, float time) {
    engine::Tween::Value(this, rigidbody->gravityScale, gravityScale, time,
                         {this, [this](float scale) { rigidbody->gravityScale = scale; }});
}

void Coin::AppearAndMoveTo(const Way& way) {
    Hide(0);
    const Action fly(this, [=, this] {
        rigidbody->SetKinematic(true);
        Run(Fly(way));
    });
    const Action drift(this, [=, this] {
        ChangeGravity(0, way.moveDelay);
        engine::Tween::Call(this, way.moveDelay, fly);
    });
    engine::After(this, way.appearDelay, [=, this] {
        rigidbody->SetKinematic(false);
        rigidbody->Push(way.force);
        Appear(way.appearTime, 0, drift);
    });
}

Routine Coin::Fly(Way way) {
    const vec3 start = Object().Position();
    const vec3 startScale = Object().LocalScale();
    const auto startOrder = static_cast<float>(sortingGroup->order);
    const auto endOrder = static_cast<float>(way.targetSortingOrder.value_or(sortingGroup->order));
    const vec2 firstOffset = GetRandomOffset();
    const vec2 secondOffset = GetRandomOffset();
    float speed = COIN_MOVE_START_SPEED;
    for (float elapsed = 0; elapsed < way.moveTime; co_await engine::NextFrame) {
        elapsed += engine::Time::Delta() * speed;
        speed += engine::Time::Delta() * COIN_MOVE_ACCELERATION_SPEED;
        const float share = std::clamp(elapsed / way.moveTime, 0.0f, 1.0f);

        // The target may move meanwhile.
        const vec3 end = way.target->Position();
        vec3 place = Shared::Bezier::EvaluateCubic(start, ControlPoint(start, end, 0.3f, firstOffset),
                                                   ControlPoint(start, end, 0.7f, secondOffset), end, share);
        place.z = Between(start.z, NearestZ, place.z);
        Object().SetPosition(place);
        Object().SetLocalScale(engine::Mix(startScale, initScale, share));
        SetSortingOrder(engine::RoundToEven(engine::Mix(startOrder, endOrder, share)));
    }
    way.onMoved();
}

}
