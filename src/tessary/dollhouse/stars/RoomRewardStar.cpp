#include "tessary/dollhouse/stars/RoomRewardStar.h"

#include <algorithm>

#include "engine/animation/Animator.h"
#include "engine/drawing/ParticleSystem.h"
#include "engine/drawing/SortingGroup.h"
#include "engine/objects/routines/Tween.h"
#include "engine/time/Time.h"
#include "tessary/dollhouse/stars/RewardStarManager.h"
#include "tessary/shared/maths/MathHelper.h"

using engine::Time;
using engine::Tween;

namespace Tessary::Dollhouse {

namespace {

const engine::Registered<RoomRewardStar> registered{"RoomRewardStar"};

constexpr float IDLE_LIFETIME = 1;
/// Before the animals.
constexpr int FLIGHT_SORTING_ORDER = 45;
// Trail particles a second.
constexpr float IDLE_PARTICLES_OVER_TIME = 2;
constexpr float FLIGHT_PARTICLES_OVER_TIME = 15;
constexpr float ARRIVED = 0.1f;

}

void RoomRewardStar::Fields(engine::FieldVisitor& field) {
    Component::Fields(field);
    field("flightSpeed", flightSpeed);
    field("flightAcceleration", flightAcceleration);
    field("appearFlightSpeed", appearFlightSpeed);
    field("rotationSpeed", rotationSpeed);
    field("verticalOffset", verticalOffset);
    field("collectRiseTime", collectRiseTime);
    field("collectRiseHeight", collectRiseHeight);
    field("collectParticleDuration", collectParticleDuration);
    field("look", look);
    field("starSortingGroup", starSortingGroup);
    field("animator", animator);
    field("trailParticles", trailParticles);
    field("collectionParticles", collectionParticles);
}

void RoomRewardStar::AppearOnTheGround(RewardStarManager& newManager, vec3 target) {
    manager = newManager;
    life = Run(Wait(target + vec3(0, verticalOffset, 0)));
}

Routine RoomRewardStar::Wait(vec3 target) {
    co_await Hop(target);
    clickable = true;
    trailParticles->settings.perSecond = IDLE_PARTICLES_OVER_TIME;
    animator->Play("Idle");
    co_await Seconds(IDLE_LIFETIME);
    co_await Collect();
}

void RoomRewardStar::OnClickEnd(vec3) {
    if (!clickable) return;
    Stop(life);
    life = Run(Collect());
}

// --- on its way --------------------------------------------------------------------------------------------

Routine RoomRewardStar::Hop(vec3 target) {
    const vec3 start = Object().Position();
    const float distance = glm::distance(start, target);
    for (float time = 0; time < distance / appearFlightSpeed; time += Time::Delta()) {
        const float share = time * appearFlightSpeed / distance;
        Object().SetPosition(Shared::MathHelper::Parabola(start, target, distance, share));
        co_await engine::NextFrame;
    }
    Object().SetPosition(target);
}

Routine RoomRewardStar::Collect() {
    clickable = false;
    animator->speed = 0;
    trailParticles->settings.perSecond = FLIGHT_PARTICLES_OVER_TIME;
    starSortingGroup->order = FLIGHT_SORTING_ORDER;
    co_await Rise();
    co_await FlyToBar();
    manager->PlayStarBarCollectParticles();
    FinalizeCollection(true);
}

Routine RoomRewardStar::Rise() {
    collectionParticles->Play();
    Tween::Move(Object(), Object().Position() + vec3(0, collectRiseHeight, 0), collectRiseTime,
                {.easing = engine::Ease::InOutQuad});
    const double end = Time::Now() + collectRiseTime + collectParticleDuration;
    while (Time::Now() < end) {
        Spin();
        co_await engine::NextFrame;
    }
    collectionParticles->StopEmitting();
}

Routine RoomRewardStar::FlyToBar() {
    const vec3 startScale = Object().LocalScale();
    const float startDistance = glm::distance(Object().Position(), manager->GetStarBarTargetPos());
    float speed = flightSpeed;
    while (true) {
        const vec3 target = manager->GetStarBarTargetPos();
        const float distance = glm::distance(Object().Position(), target);
        if (distance <= ARRIVED) break;
        Object().SetPosition(engine::MoveTowards(Object().Position(), target, speed * Time::Delta()));
        speed += Time::Delta() * flightAcceleration * flightAcceleration;
        const float left = std::clamp(distance / startDistance, 0.0f, 1.0f);
        Object().SetLocalScale(startScale * (1 - std::pow(1 - left, 5.0f)));
        Spin();
        co_await engine::NextFrame;
    }
}

void RoomRewardStar::Spin() {
    look->SetLocalAngles(look->LocalAngles() + vec3(0, 0, rotationSpeed * Time::Delta()));
}

// --- its end -----------------------------------------------------------------------------------------------

void RoomRewardStar::FinalizeCollection(bool collect) {
    if (std::exchange(isFinished, true)) return;
    clickable = false;
    Stop(life);
    look->SetActive(false);
    trailParticles->StopEmitting();
    collectionParticles->StopEmitting();
    manager->RemoveStarFromActiveList(*this);
    if (collect) manager->IncreaseStarCount();
    if (IsRunning()) Run(Vanish());
}

Routine RoomRewardStar::Vanish() {
    while (trailParticles->IsPlaying()) co_await engine::NextFrame;
    Object().Destroy();
}

}
