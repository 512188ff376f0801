#include "tessary/dollhouse/items/room_pets/RoomPetAnimationsController.h"

#include <algorithm>

#include "engine/animation/SkeletonRenderer.h"
#include "engine/sound/AudioClip.h"
#include "tessary/dollhouse/animals/DollhouseAnimal.h"
#include "tessary/dollhouse/items/animation/Repetition.h"
#include "tessary/shared/audio/AudioObject.h"

using engine::Random;
using Tessary::Shared::AnimalAnim;

namespace Tessary::Dollhouse {

namespace {
const engine::Registered<RoomPetAnimationsController> registered{"RoomPetAnimationsController"};
}

void RoomPetAnimation::Fields(engine::FieldVisitor& field) {
    field("animalAnim", animalAnim);
    field("animation", animation);
}

void RoomPetAnimationsController::Fields(engine::FieldVisitor& field) {
    ItemSpineAnimationsController::Fields(field);
    field("idleAnimList", idleAnimList);
    field("interactionAnimList", interactionAnimList);
    field("happyAnimList", happyAnimList);
    field("readyAnim", readyAnim);
    field("interactionMusicSfx", interactionMusicSfx);
}

void RoomPetAnimationsController::FindFaults(std::vector<std::string>& faults) {
    if (idleAnimList.empty() || happyAnimList.empty() || interactionAnimList.size() < 2)
        faults.push_back("the pet knows too little");
}

void RoomPetAnimationsController::PlayIdleAnimation() {
    PlayAnimation(Random::Pick(idleAnimList).animation, true);
}

void RoomPetAnimationsController::PlayHappyAnimation(Action callback) {
    PlayAnimation(Random::Pick(happyAnimList).animation, false, std::move(callback));
}

void RoomPetAnimationsController::PlayReadyAnimation() {
    lastInteractionAnimIndex = -1;
    PlayAnimation(readyAnim.animation, true);
}

AnimalAnim RoomPetAnimationsController::PlayRandomInteractionAnimation() {
    lastInteractionAnimIndex = PickAnother(interactionAnimList.size(), lastInteractionAnimIndex);
    const RoomPetAnimation& move = interactionAnimList[lastInteractionAnimIndex];
    PlayAnimation(move.animation, true);
    return move.animalAnim;
}

// --- who copies it -----------------------------------------------------------------------------------

void RoomPetAnimationsController::SyncAnimalToRoomPet(DollhouseAnimal& animal) const {
    const auto shown = skeletonAnimation->Animations().Current(0);
    const auto copy = animal.AnimController().PlayAnimation(AnimalAnimOf(shown ? shown->Name() : ""), true);
    if (shown && copy) copy->SetTrackTime(shown->AnimationTime());
}

AnimalAnim RoomPetAnimationsController::AnimalAnimOf(const std::string& animation) const {
    if (animation == readyAnim.animation) return readyAnim.animalAnim;
    for (const Animations* list : {&interactionAnimList, &idleAnimList}) {
        const auto found = std::ranges::find(*list, animation, &RoomPetAnimation::animation);
        if (found != list->end()) return found->animalAnim;
    }
    return AnimalAnim::Excercise_01;
}

// --- music -------------------------------------------------------------------------------------------

void RoomPetAnimationsController::PlayMusic() {
    Keep(music, interactionMusicSfx);
}

void RoomPetAnimationsController::StopMusic() {
    Silence(music);
}

}
