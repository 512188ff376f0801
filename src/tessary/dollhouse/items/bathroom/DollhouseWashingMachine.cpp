#include "tessary/dollhouse/items/bathroom/DollhouseWashingMachine.h"

#include "engine/time/Random.h"
#include "tessary/dollhouse/animals/DollhouseAnimal.h"
#include "tessary/dollhouse/items/bathroom/WashingMachineAnimationsController.h"

using Tessary::Shared::AnimalAnim;
using Tessary::Shared::AnimalAnimBundle;

namespace Tessary::Dollhouse {

namespace {
const engine::Registered<DollhouseWashingMachine> registered{"DollhouseWashingMachine"};
}

void DollhouseWashingMachine::Fields(engine::FieldVisitor& field) {
    DollhouseItemBase::Fields(field);
    field("animController", animController);
    field("baseInteractionTime", baseInteractionTime);
    field("additionalRandomInteractionTimeCap", additionalRandomInteractionTimeCap);
}

Routine DollhouseWashingMachine::Interact(Ref<DollhouseAnimal> animal) {
    animal->AnimController().PlayAnimation(AnimalAnim::Left, false);
    animal->AnimController().PlayAnimation(AnimalAnimBundle::Idle, true);
    co_await animController->PlayClickAnimation();

    animController->PlayActiveAnimation();
    animal->AnimController().PlayAnimation(AnimalAnim::RunLeft, true);
    co_await Seconds(baseInteractionTime + engine::Random::Float(0, additionalRandomInteractionTimeCap));

    animal->AnimController().PlayAnimation(AnimalAnimBundle::Happy, true);
    co_await animController->PlayObjectAppearAnimation();
}

}
