#include "tessary/dollhouse/items/bathroom/DollhouseToilet.h"

#include "engine/time/Random.h"
#include "tessary/dollhouse/animals/DollhouseAnimal.h"
#include "tessary/dollhouse/items/bathroom/ToiletAnimatorController.h"

namespace Tessary::Dollhouse {

namespace {

const engine::Registered<DollhouseToilet> registered{"DollhouseToilet"};

/// What remains of the time when it flushes.
constexpr float INTERACTION_PROGRESS_LEFT = 0.25f;

}

void DollhouseToilet::Fields(engine::FieldVisitor& field) {
    DollhouseTappableItemBase::Fields(field);
    field("toiletAnimController", toiletAnimController);
    field("interactionTimerMinMax", interactionTimerMinMax);
}

Routine DollhouseToilet::Interact(Ref<DollhouseAnimal> animal) {
    const float time = engine::Random::Float(interactionTimerMinMax);
    animal->AnimController().PlayAnimation(Shared::AnimalAnimBundle::IdleSitting, true);
    toiletAnimController->PlayCloseCurtainsAnimation();
    toiletAnimController->ControlToiletParticles(true);
    co_await Seconds(time * (1 - INTERACTION_PROGRESS_LEFT));

    toiletAnimController->PlayFlushAnimation();
    toiletAnimController->ControlToiletParticles(false);
    co_await Seconds(time * INTERACTION_PROGRESS_LEFT);

    co_await Seconds(toiletAnimController->PlayOpenCurtainsAnimation());
}

void DollhouseToilet::Rest(DollhouseAnimal& animal) {
    DollhouseTappableItemBase::Rest(animal);
    toiletAnimController->ControlToiletParticles(false);
}

}
