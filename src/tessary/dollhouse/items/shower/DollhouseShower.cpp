#include "tessary/dollhouse/items/shower/DollhouseShower.h"

#include "engine/time/Random.h"
#include "tessary/dollhouse/animals/DollhouseAnimal.h"
#include "tessary/dollhouse/items/shower/BubbleCap.h"
#include "tessary/dollhouse/items/shower/ShowerAnimatorController.h"

using engine::Random;

namespace Tessary::Dollhouse {

namespace {
const engine::Registered<DollhouseShower> registered{"DollhouseShower"};
}

void DollhouseShower::Fields(engine::FieldVisitor& field) {
    DollhouseTappableItemBase::Fields(field);
    field("showerAnimController", showerAnimController);
    field("bubbleCapPrefab", bubbleCapPrefab);
    field("interactionTimeMinMax", interactionTimeMinMax);
    field("bubbleCapDurationTimeMinMax", bubbleCapDurationTimeMinMax);
}

void DollhouseShower::Init(bool isLocked) {
    DollhouseTappableItemBase::Init(isLocked);
    showerAnimController->PlayOffAnimation();
    showerAnimController->SetLocked(isLocked);
}

bool DollhouseShower::CanReserve(const AnimalModel* animal) const {
    const auto* guest = dynamic_cast<const DollhouseAnimal*>(animal);
    return !IsPlayingClickAnimation() && DollhouseTappableItemBase::CanReserve(animal) &&
           !(guest && guest->FindEffect<BubbleCap>());
}

Routine DollhouseShower::Interact(Ref<DollhouseAnimal> animal) {
    showerAnimController->PlayOnAnimation();
    animal->AnimController().PlayAnimation(Shared::AnimalAnimBundle::Singing, true);
    animal->AnimController().PlayAnimation(Shared::AnimalAnimBundle::SingingEmotion, true);

    const float showerTime = Random::Float(interactionTimeMinMax.x, interactionTimeMinMax.y);
    PutBubbleCap(*animal, showerTime);
    co_await Seconds(showerTime);
}

void DollhouseShower::Rest(DollhouseAnimal& animal) {
    animal.AnimController().ResetTrack(Shared::AnimationTrack::Emotion);
    showerAnimController->PlayOffAnimation();
}

void DollhouseShower::PutBubbleCap(DollhouseAnimal& animal, float showerTime) const {
    // One that was dropped here may still wear the last one.
    if (auto* old = animal.FindEffect<BubbleCap>()) old->StopEffect();
    BubbleCap& cap = engine::Instantiate(*bubbleCapPrefab, &animal.Object());
    cap.FollowAnimal(animal, animal.HeadTopBone());
    cap.SetFadeInTimer(showerTime);
    cap.SetDestroyTimer(showerTime +
                        Random::Float(bubbleCapDurationTimeMinMax.x, bubbleCapDurationTimeMinMax.y));
    cap.PlayEffect();
}

void DollhouseShower::PlayClickAnimation(Action onEnd) {
    showerAnimController->PlayClickAnimation(std::move(onEnd));
}

void DollhouseShower::PlayIdleAnimation() {
    showerAnimController->PlayOffAnimation();
}

}
