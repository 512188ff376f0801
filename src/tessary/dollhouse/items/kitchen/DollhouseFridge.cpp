#include "tessary/dollhouse/items/kitchen/DollhouseFridge.h"

#include "engine/drawing/ParticleSystem.h"
#include "engine/drawing/SortingGroup.h"
#include "engine/time/Random.h"
#include "tessary/collection/AnimalEatingSkinData.h"
#include "tessary/dollhouse/animals/DollhouseAnimal.h"
#include "tessary/dollhouse/items/animation/PawArrives.h"
#include "tessary/dollhouse/items/kitchen/EatFromPaws.h"
#include "tessary/dollhouse/items/kitchen/FridgeAnimatorController.h"
#include "tessary/dollhouse/items/props/ClickableBackgroundItemBase.h"

using Tessary::Shared::AnimalAnim;
using Tessary::Shared::AnimalAnimBundle;

namespace Tessary::Dollhouse {

namespace {

const engine::Registered<DollhouseFridge> registered{"DollhouseFridge"};

/// Of those who find the fridge freezing.
constexpr float SHARE_OF_HUNGRY_ANIMALS = 0.3f;

}

void DollhouseFridge::Fields(engine::FieldVisitor& field) {
    DollhouseItemBase::Fields(field);
    field("fridgeAnimatorController", fridgeAnimatorController);
    field("interactionDuration", interactionDuration);
    field("animalEatingSkinData", animalEatingSkinData);
    field("animalSortingGroup", animalSortingGroup);
    field("animalSortingOrderOutside", animalSortingOrderOutside);
    field("animalSortingOrderInside", animalSortingOrderInside);
    field("interactionParticles", interactionParticles);
    field("freezeParticles", freezeParticles);
    field("freezeRenderersList", freezeRenderersList);
    field("freezeShowDuration", freezeShowDuration);
    field("freezeHideDuration", freezeHideDuration);
}

void DollhouseFridge::OnWake() {
    DollhouseItemBase::OnWake();
    for (const auto& renderer : freezeRenderersList) frost.push_back({renderer, renderer->GetColor()});
    SetFreeze(0);
}

void DollhouseFridge::Init(bool isLocked) {
    DollhouseItemBase::Init(isLocked);
    CancelFreezing();
}

// --- an animal ---------------------------------------------------------------------------------------

Routine DollhouseFridge::Interact(Ref<DollhouseAnimal> animal) {
    animalSortingGroup->order = animalSortingOrderOutside;
    if (isFreezing && engine::Random::Share() > SHARE_OF_HUNGRY_ANIMALS) {
        co_await ShutDoor(animal);
    } else {
        CancelFreezing();
        co_await FindSnack(animal);
    }
}

Routine DollhouseFridge::ShutDoor(Ref<DollhouseAnimal> animal) {
    const auto touch = animal->AnimController().PlayAnimation(AnimalAnim::TouchLower, false);
    co_await PawArrives(touch);
    CancelFreezing();
    fridgeAnimatorController->PlayCloseAnimation();
    co_await touch;
}

Routine DollhouseFridge::FindSnack(Ref<DollhouseAnimal> animal) {
    if (!fridgeAnimatorController->IsFridgeOpen()) {
        animal->AnimController().PlayAnimation(AnimalAnim::TouchLower, false);
        animal->AnimController().AddToPlaySequence(AnimalAnimBundle::Idle, false, 0);
        engine::Answer<> opened;
        fridgeAnimatorController->PlayOpenAnimation(opened);
        co_await opened;
    }
    animalSortingGroup->order = animalSortingOrderInside;
    animal->AnimController().PlayAnimation(AnimalAnim::MessAround, true);
    interactionParticles->Play();
    co_await Seconds(interactionDuration);

    interactionParticles->StopEmitting();
    fridgeAnimatorController->PlayCloseAnimation();
    animalSortingGroup->order = animalSortingOrderOutside;
    co_await EatFromPaws(animal, animalEatingSkinData, animalEatingSkinData->GetRandomFoodSprite());
}

void DollhouseFridge::Rest(DollhouseAnimal& animal) {
    DollhouseItemBase::Rest(animal);
    animal.ResetSkin();
    CancelFreezing();
    interactionParticles->StopEmitting();
    animalSortingGroup->order = animalSortingOrderOutside;
}

// --- the cold ----------------------------------------------------------------------------------------

void DollhouseFridge::OnClicked(bool isClicked) {
    isClicked ? StartFreezing() : StopFreezing();
}

void DollhouseFridge::StartFreezing() {
    isFreezing = true;
    if (!fridgeAnimatorController->IsFridgeBeingOpened() && !fridgeAnimatorController->IsFridgeOpen())
        fridgeAnimatorController->PlayOpenAnimation();
    fridgeAnimatorController->PlayFreezeSfx();
    freezeParticles->Play();
    Freeze(1, freezeShowDuration);
}

void DollhouseFridge::StopFreezing() {
    if (!fridgeAnimatorController->IsFridgeBeingClosed() && !fridgeAnimatorController->IsFridgeClosed())
        fridgeAnimatorController->PlayCloseAnimation();
    CancelFreezing();
}

void DollhouseFridge::CancelFreezing() {
    if (!std::exchange(isFreezing, false)) return;
    fridgeAnimatorController->StopFreezeSfx();
    freezeParticles->StopEmitting();
    Freeze(0, freezeHideDuration);
    // The next tap opens it again.
    if (clickableItem) clickableItem->CancelItemClick();
}

void DollhouseFridge::Freeze(float targetAlpha, float time) {
    freezing = engine::Tween::Value<float>(this, freezeAlpha, targetAlpha, time,
                                           {this, [this](float alpha) { SetFreeze(alpha); }});
}

void DollhouseFridge::SetFreeze(float alpha) {
    freezeAlpha = alpha;
    for (const auto& [renderer, color] : frost) {
        engine::Color faded = color;
        faded.a *= alpha;
        renderer->SetColor(faded);
    }
}

}
