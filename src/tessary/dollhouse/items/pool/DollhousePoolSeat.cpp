#include "tessary/dollhouse/items/pool/DollhousePoolSeat.h"

#include "engine/physics/Collider2D.h"
#include "engine/time/Random.h"
#include "engine/time/Time.h"
#include "tessary/dollhouse/animals/DollhouseAnimal.h"
#include "tessary/dollhouse/House.h"
#include "tessary/dollhouse/items/pool/DollhousePool.h"

using engine::Random;
using engine::Time;

namespace Tessary::Dollhouse {

namespace {

const engine::Registered<DollhousePoolSeat> registered{"DollhousePoolSeat"};

/// Water hardly gives way below a dragged animal.
constexpr float SCALE_MULTIPLIER_OVERRIDE = 1.01f;
// Seconds of one pastime.
constexpr vec2 IDLE_TIME{0.5f, 1.5f};
constexpr vec2 DANCE_TIME{1, 3};

double EndAfter(vec2 minMax, double latest) {
    return std::min(Time::Now() + Random::Float(minMax), latest);
}

}

void DollhousePoolSeat::Fields(engine::FieldVisitor& field) {
    DollhouseItemBase::Fields(field);
    field("pool", pool);
}

void DollhousePoolSeat::OnWake() {
    scaleMultiplier = SCALE_MULTIPLIER_OVERRIDE;
    DollhouseItemBase::OnWake();
    // The pool lies on the ground, which rises as it goes back.
    const HouseModel& house = *Object().FindInAncestors<House>();
    const auto lay = [&](SceneObject& place) {
        const vec3 at = place.Position();
        place.SetPosition({at.x, at.y, house.GetZFromY(at.y)});
    };
    lay(Object());
    if (jumpOutPos) lay(*jumpOutPos);
}

bool DollhousePoolSeat::Holds(vec3 position) const {
    return collider->Contains(position);
}

Routine DollhousePoolSeat::Interact(Ref<DollhouseAnimal> animal) {
    if (!pool->HasWaterMask(*animal)) co_await EnterWater(animal);
    const double end = Time::Now() + pool->GetRandomInteractionTime();
    while (Time::Now() < end) co_await Enjoy(animal, end);
}

Routine DollhousePoolSeat::EnterWater(Ref<DollhouseAnimal> animal) {
    animal->AnimController().PlayAnimation(pool->GetRandomIdleAnimation(), true);
    pool->PlayWaterSplash(*animal);
    co_await Seconds(pool->DelayBeforeAddingWaterMask());
    pool->AddWaterMask(*animal);
}

Routine DollhousePoolSeat::Enjoy(Ref<DollhouseAnimal> animal, double end) {
    pool->Paddle(*animal);
    switch (static_cast<Pastime>(Random::Int(0, 3))) {
        case Pastime::Idle:
            animal->AnimController().PlayAnimation(pool->GetRandomIdleAnimation(), true);
            end = EndAfter(IDLE_TIME, end);
            break;
        case Pastime::Dance:
            animal->AnimController().PlayAnimation(pool->GetRandomDanceAnimation(), true);
            end = EndAfter(DANCE_TIME, end);
            break;
        case Pastime::Splash:
            co_return co_await Splash(animal, end);
    }
    co_await Seconds(end - Time::Now());
}

Routine DollhousePoolSeat::Splash(Ref<DollhouseAnimal> animal, double end) {
    const PoolSplashAnim splash = pool->GetRandomSplashAnimation();
    const auto entry = animal->AnimController().PlayAnimation(splash.anim, true);
    const double start = Time::Now();
    for (const float time : splash.splashTimes) {
        if (start + time >= end) co_return;
        co_await Seconds(start + time - Time::Now());
        pool->PlayWaterSplash(*animal);
    }
    const double last = std::min(start + (entry ? entry->Duration() : 0), end);
    // Without an animation there is nothing to wait for but the next frame.
    co_await Seconds(std::max(last - Time::Now(), 1e-3));
}

void DollhousePoolSeat::CancelInteraction(DollhouseAnimal& animal) {
    const bool isInTheMiddle = IsInteracting();
    DollhouseItemBase::CancelInteraction(animal);
    if (isInTheMiddle) pool->RemoveWaterMask(animal);
}

void DollhousePoolSeat::Rest(DollhouseAnimal& animal) {
    pool->ExitPool(animal);
}

}
