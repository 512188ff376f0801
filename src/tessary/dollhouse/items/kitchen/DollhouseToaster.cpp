#include "tessary/dollhouse/items/kitchen/DollhouseToaster.h"

#include <algorithm>

#include "engine/animation/BoneFollower.h"
#include "engine/animation/SkeletonRenderer.h"
#include "tessary/collection/AnimalEatingSkinData.h"
#include "tessary/dollhouse/animals/DollhouseAnimal.h"
#include "tessary/dollhouse/items/animation/PawArrives.h"
#include "tessary/dollhouse/items/kitchen/EatFromPaws.h"
#include "tessary/dollhouse/items/kitchen/ToasterAnimatorController.h"
#include "tessary/dollhouse/items/kitchen/ToasterFood.h"

using Tessary::Shared::AnimalAnim;
using Tessary::Shared::AnimalAnimBundle;

namespace Tessary::Dollhouse {

namespace {
const engine::Registered<DollhouseToaster> registered{"DollhouseToaster"};
}

void AnimalJumpSettings::Fields(engine::FieldVisitor& field) {
    field("species", species);
    field("jumpAnim", jumpAnim);
    field("jumpHeight", jumpHeight);
}

void DollhouseToaster::Fields(engine::FieldVisitor& field) {
    DollhouseItemBase::Fields(field);
    field("toasterAnimController", toasterAnimController);
    field("animalEatingSkinData", animalEatingSkinData);
    field("animalJumpSettingsList", animalJumpSettingsList);
    field("toastingTime", toastingTime);
    field("animalJumpTime", animalJumpTime);
    field("animalSuspendJumpTime", animalSuspendJumpTime);
    field("foodShootDelay", foodShootDelay);
    field("foodTarget", foodTarget);
    field("food", food);
}

void DollhouseToaster::FindFaults(std::vector<std::string>& faults) {
    DollhouseItemBase::FindFaults(faults);
    for (const auto& [species, name] : engine::NamesOf<AnimalSpeciesType>().members)
        if (!std::ranges::count(animalJumpSettingsList, static_cast<AnimalSpeciesType>(species),
                                &AnimalJumpSettings::species))
            faults.push_back("no jump reaches the lever for " + std::string(name));
}

void DollhouseToaster::OnWake() {
    DollhouseItemBase::OnWake();
    foodTargetPos = foodTarget->Object().LocalPosition();
}

Routine DollhouseToaster::Interact(Ref<DollhouseAnimal> animal) {
    co_await PressLever(animal);
    animal->AnimController().PlayAnimation(AnimalAnim::Right, true);
    co_await Seconds(toasterAnimController->PlayTurnOnAnimation() + toastingTime);
    animal->AnimController().ResetTrack(Shared::AnimationTrack::Direction);

    toasterAnimController->PlayFoodShootAnimation();
    animal->AnimController().PlayAnimation(AnimalAnim::LeftArmUp, true);
    co_await Seconds(foodShootDelay);

    const auto foodSprite = animalEatingSkinData->GetRandomFoodSprite();
    foodTarget->Follow(&animal->SkeletonAnimation(), animal->LeftPawBone());
    co_await food->PopOut(foodSprite, foodTarget->Object());
    foodTarget->StopFollowing();
    co_await EatFromPaws(animal, animalEatingSkinData, foodSprite);
}

Routine DollhouseToaster::PressLever(Ref<DollhouseAnimal> animal) {
    const AnimalJumpSettings jump = JumpOf(*animal);
    const vec3 startPosition = animal->Position();
    const auto touch = animal->AnimController().PlayAnimation(jump.jumpAnim, false);
    animal->AnimController().AddToPlaySequence(AnimalAnimBundle::Idle, true, 0);
    MoveAnimal(*animal, startPosition + vec3(0, jump.jumpHeight, 0), 0);
    co_await PawArrives(touch);
    MoveAnimal(*animal, startPosition, animalSuspendJumpTime);
}

void DollhouseToaster::MoveAnimal(DollhouseAnimal& animal, vec3 target, float delay) {
    animalJump = engine::Tween::Move(animal.Object(), target, animalJumpTime,
                                     {.delay = delay, .easing = engine::Ease::OutExpo});
}

const AnimalJumpSettings& DollhouseToaster::JumpOf(const DollhouseAnimal& animal) const {
    static const AnimalJumpSettings plainJump;
    const auto own =
        std::ranges::find(animalJumpSettingsList, animal.Data().Species, &AnimalJumpSettings::species);
    return own == animalJumpSettingsList.end() ? plainJump : *own;
}

void DollhouseToaster::Rest(DollhouseAnimal& animal) {
    DollhouseItemBase::Rest(animal);
    animal.AnimController().ResetTrack(Shared::AnimationTrack::Direction);
    animalJump.Cancel();
    foodTarget->StopFollowing();
    foodTarget->Object().SetLocalPosition(foodTargetPos);
    food->CancelPopup();
    animal.ResetSkin();
}

}
