#include "tessary/dollhouse/items/space_room/DollhouseTreadmill.h"

#include "engine/time/Random.h"
#include "tessary/dollhouse/animals/DollhouseAnimal.h"
#include "tessary/dollhouse/items/space_room/TreadmillAnimationsController.h"

using engine::Random;
using Tessary::Shared::AnimalAnim;
using Tessary::Shared::AnimationTrack;

namespace Tessary::Dollhouse {

namespace {

const engine::Registered<DollhouseTreadmill> registered{"DollhouseTreadmill"};

/// Of all visits.
constexpr float SHARE_OF_FAST_RUNS = 0.3f;
constexpr float FAST_RUN_TIME_SCALE = 1.5f;

}

void DollhouseTreadmill::Fields(engine::FieldVisitor& field) {
    DollhouseTappableItemBase::Fields(field);
    field("animController", animController);
    field("runTimeMinMax", runTimeMinMax);
}

bool DollhouseTreadmill::CanReserve(const AnimalModel* animal) const {
    return !IsPlayingClickAnimation() && DollhouseTappableItemBase::CanReserve(animal);
}

Routine DollhouseTreadmill::Interact(Ref<DollhouseAnimal> animal) {
    animal->AnimController().PlayAnimation(AnimalAnim::Right, false);
    animal->AnimController().PlayAnimation(AnimalAnim::RunRight, true);
    if (Random::Share() < SHARE_OF_FAST_RUNS) {
        animal->AnimController().SetTimeScale(AnimationTrack::Movement, FAST_RUN_TIME_SCALE);
        animal->AnimController().PlayAnimation(AnimalAnim::Emotion_Panting, true);
        animController->PlayRunFastAnimation();
    } else {
        animController->PlayRunAnimation();
    }
    co_await Seconds(Random::Float(runTimeMinMax));
}

void DollhouseTreadmill::Rest(DollhouseAnimal& animal) {
    animal.AnimController().SetTimeScale(AnimationTrack::Movement, 1);
    animal.AnimController().ResetTrack(AnimationTrack::Emotion);
    DollhouseTappableItemBase::Rest(animal);
}

}
