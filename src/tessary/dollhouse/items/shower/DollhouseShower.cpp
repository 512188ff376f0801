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

bool DollhouseShower::CanReserve(const AnimalModel* animal) const {
    return !IsPlayingClickAnimation() && DollhouseTappableItemBase::CanReserve(animal) &&
           !DollhouseAnimal::Wears<BubbleCap>(animal);
}

Routine DollhouseShower::Interact(Ref<DollhouseAnimal> animal) {
    showerAnimController->PlayOnAnimation();
    animal->AnimController().PlayAnimation(Shared::AnimalAnimBundle::Singing, true);
    animal->AnimController().PlayAnimation(Shared::AnimalAnimBundle::SingingEmotion, true);

    const float showerTime = Random::Float(interactionTimeMinMax);
    PutBubbleCap(*animal, showerTime);
    co_await Seconds(showerTime);
}

void DollhouseShower::Rest(DollhouseAnimal& animal) {
    animal.AnimController().ResetTrack(Shared::AnimationTrack::Emotion);
    DollhouseTappableItemBase::Rest(animal);
}

void DollhouseShower::PutBubbleCap(DollhouseAnimal& animal, float showerTime) const {
    BubbleCap& cap =
        animal.PutOnHead(*bubbleCapPrefab, showerTime + Random::Float(bubbleCapDurationTimeMinMax));
    cap.SetFadeInTimer(showerTime);
    cap.PlayEffect();
}

}
