#include "tessary/dollhouse/items/beach/DollhouseSurfboard.h"

#include "engine/time/Random.h"
#include "tessary/dollhouse/animals/DollhouseAnimal.h"
#include "tessary/dollhouse/items/beach/SurfboardAnimatorController.h"

using engine::Random;

namespace Tessary::Dollhouse {

namespace {
const engine::Registered<DollhouseSurfboard> registered{"DollhouseSurfboard"};
}

void DollhouseSurfboard::Fields(engine::FieldVisitor& field) {
    DollhouseTappableItemBase::Fields(field);
    field("surfboardAnimController", surfboardAnimController);
    field("surfTimeMinMax", surfTimeMinMax);
    field("surfAnimationsList", surfAnimationsList);
    field("clickAnimationsList", clickAnimationsList);
}

void DollhouseSurfboard::Init(bool isLocked) {
    DollhouseTappableItemBase::Init(isLocked);
    surfboardAnimController->PlayIdleAnimation(false, !isLocked);
    surfboardAnimController->SetLocked(isLocked);
}

Routine DollhouseSurfboard::Interact(Ref<DollhouseAnimal> guest) {
    animal = guest;
    Surf();
    surfboardAnimController->PlayActiveAnimation(true);
    co_await Seconds(Random::Float(surfTimeMinMax));
}

void DollhouseSurfboard::Surf() {
    if (animal) animal->AnimController().PlayAnimation(Random::Pick(surfAnimationsList), true);
}

void DollhouseSurfboard::Rest(DollhouseAnimal&) {
    animal = nullptr;
    surfboardAnimController->PlayIdleAnimation(true, true);
}

void DollhouseSurfboard::PlayClickAnimation(Action onEnd) {
    surfboardAnimController->PlayClickAnimation(std::move(onEnd));
    if (animal)
        animal->AnimController().PlayAnimation(Random::Pick(clickAnimationsList), false,
                                               {this, &DollhouseSurfboard::Surf});
}

void DollhouseSurfboard::PlayIdleAnimation() {
    if (animal) {
        surfboardAnimController->PlayActiveAnimation(false);
    } else {
        surfboardAnimController->PlayIdleAnimation(true, true);
    }
}

}
