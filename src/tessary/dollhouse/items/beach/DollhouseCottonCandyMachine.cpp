#include "tessary/dollhouse/items/beach/DollhouseCottonCandyMachine.h"

#include "engine/drawing/ParticleSystem.h"
#include "tessary/dollhouse/animals/DollhouseAnimal.h"
#include "tessary/dollhouse/items/beach/CottonCandyMachineAnimatorController.h"

namespace Tessary::Dollhouse {

namespace {
const engine::Registered<DollhouseCottonCandyMachine> registered{"DollhouseCottonCandyMachine"};
}

void DollhouseCottonCandyMachine::Fields(engine::FieldVisitor& field) {
    DollhouseTappableItemBase::Fields(field);
    field("animController", animController);
    field("cottonCandyParticles", cottonCandyParticles);
}

Routine DollhouseCottonCandyMachine::Interact(Ref<DollhouseAnimal> animal) {
    animal->AnimController().PlayAnimation(Shared::AnimalAnim::Left, true);
    animal->AnimController().PlayAnimation(Shared::AnimalAnimBundle::Idle, true);
    cottonCandyParticles->Play();
    engine::Answer<> ready;
    animController->PlayActiveAnimation(ready, {this, &DollhouseCottonCandyMachine::StopMachine});
    co_await ready;
    // The machine runs down meanwhile.
    animal->AnimController().ResetTrack(Shared::AnimationTrack::Direction);
    co_await animal->AnimController().PlayAnimation(Shared::AnimalAnim::CandyEat, false);
}

void DollhouseCottonCandyMachine::Rest(DollhouseAnimal& animal) {
    animal.AnimController().ResetTrack(Shared::AnimationTrack::Direction);
    StopMachine();
}

void DollhouseCottonCandyMachine::StopMachine() {
    cottonCandyParticles->StopEmitting();
    animController->PlayIdleAnimation();
}

}
