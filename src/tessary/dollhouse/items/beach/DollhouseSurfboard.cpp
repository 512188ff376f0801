#include "tessary/dollhouse/items/beach/DollhouseSurfboard.h"

#include "engine/time/Random.h"
#include "tessary/dollhouse/animals/DollhouseAnimal.h"
#include "tessary/dollhouse/items/beach/SurfboardAnimatorController.h"
#include "tessary/dollhouse/items/props/ClickableBackgroundItemBase.h"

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

Routine DollhouseSurfboard::Interact(Ref<DollhouseAnimal> guest) {
    animal = guest;
    Surf();
    surfboardAnimController->PlayActiveAnimation(true);
    co_await Seconds(Random::Float(surfTimeMinMax));
}

void DollhouseSurfboard::Surf() {
    if (animal) animal->AnimController().PlayAnimation(Random::Pick(surfAnimationsList), true);
}

void DollhouseSurfboard::Rest(DollhouseAnimal& guest) {
    animal = nullptr;
    DollhouseTappableItemBase::Rest(guest);
}

void DollhouseSurfboard::PlayClickAnimation(Action onEnd) {
    DollhouseTappableItemBase::PlayClickAnimation(std::move(onEnd));
    if (animal)
        animal->AnimController().PlayAnimation(Random::Pick(clickAnimationsList), false,
                                               {this, &DollhouseSurfboard::Surf});
}

void DollhouseSurfboard::PlayIdleAnimation() {
    if (animal) {
        surfboardAnimController->PlayActiveAnimation(false);
    } else {
        DollhouseTappableItemBase::PlayIdleAnimation();
    }
}

}
