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

void DollhouseCottonCandyMachine::Init(bool isLocked) {
    DollhouseTappableItemBase::Init(isLocked);
    animController->PlayIdleAnimation();
    animController->SetLocked(isLocked);
}

Routine DollhouseCottonCandyMachine::Interact(Ref<DollhouseAnimal> animal) {
    animal->AnimController().PlayAnimation(Shared::AnimalAnimBundle::Idle, true);
    cottonCandyParticles->Play();
    engine::Answer<> ready;
    animController->PlayActiveAnimation(ready, {this, &DollhouseCottonCandyMachine::StopMachine});
    co_await ready;
    // The machine runs down meanwhile.
    co_await animal->AnimController().PlayAnimation(Shared::AnimalAnim::CandyEat, false);
}

void DollhouseCottonCandyMachine::Rest(DollhouseAnimal&) {
    StopMachine();
}

void DollhouseCottonCandyMachine::StopMachine() {
    cottonCandyParticles->StopEmitting();
    animController->PlayIdleAnimation();
}

void DollhouseCottonCandyMachine::PlayClickAnimation(Action onEnd) {
    animController->PlayClickAnimation(std::move(onEnd));
}

void DollhouseCottonCandyMachine::PlayIdleAnimation() {
    animController->PlayIdleAnimation();
}

}
