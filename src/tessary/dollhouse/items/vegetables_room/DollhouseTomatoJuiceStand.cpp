#include "tessary/dollhouse/items/vegetables_room/DollhouseTomatoJuiceStand.h"

#include <array>

#include "engine/time/Random.h"
#include "tessary/dollhouse/animals/DollhouseAnimal.h"
#include "tessary/dollhouse/items/animation/PawArrives.h"
#include "tessary/dollhouse/items/vegetables_room/TomatoJuiceStandAnimatorController.h"

using Tessary::Shared::AnimalAnim;

namespace Tessary::Dollhouse {

namespace {

const engine::Registered<DollhouseTomatoJuiceStand> registered{"DollhouseTomatoJuiceStand"};

constexpr const char* ANIMAL_DRINK_SKIN_NAME = "drink veg room";
constexpr std::array drinkReactAnims{AnimalAnim::TastyFixedLeft_01, AnimalAnim::TastyFixedRight_01};

}

void DollhouseTomatoJuiceStand::Fields(engine::FieldVisitor& field) {
    DollhouseItemBase::Fields(field);
    field("animController", animController);
}

Routine DollhouseTomatoJuiceStand::Interact(Ref<DollhouseAnimal> animal) {
    animal->AnimController().PlayAnimation(AnimalAnim::Left, false);
    animal->AnimController().PlayAnimation(Shared::AnimalAnimBundle::Idle, false);
    engine::Answer<> poured;
    animController->PlayPourAnimation(poured);
    co_await poured;

    animal->AnimController().ResetTrack(Shared::AnimationTrack::Direction);
    const auto touch = animal->AnimController().PlayAnimation(AnimalAnim::TouchLower, false);
    co_await PawArrives(touch);
    animController->PlayIdleAnimation();
    TakeGlass(*animal);
    co_await touch;

    co_await animal->AnimController().PlayAnimation(AnimalAnim::Drink_01, false);
    ReturnGlass(*animal);
    co_await animal->AnimController().PlayAnimation(engine::Random::Pick(drinkReactAnims), false);
}

void DollhouseTomatoJuiceStand::Rest(DollhouseAnimal& animal) {
    ReturnGlass(animal);
    DollhouseItemBase::Rest(animal);
}

void DollhouseTomatoJuiceStand::TakeGlass(DollhouseAnimal& animal) {
    isAnimalDrinkingSkinSet = true;
    animController->EnableGlass(false);
    animal.AddSkin(ANIMAL_DRINK_SKIN_NAME);
}

void DollhouseTomatoJuiceStand::ReturnGlass(DollhouseAnimal& animal) {
    if (std::exchange(isAnimalDrinkingSkinSet, false)) animal.ResetSkin();
    animController->EnableGlass(true);
}

}
