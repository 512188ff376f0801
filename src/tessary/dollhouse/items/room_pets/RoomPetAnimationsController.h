#pragma once
#include "engine/objects/authored/ContentCheck.h"
#include "tessary/dollhouse/items/animation/ItemSpineAnimationsController.h"
#include "tessary/shared/animation/characters/AnimalAnimationsData.h"

namespace Tessary::Dollhouse {

class DollhouseAnimal;

/// What a pet does, and what an animal does that copies it.
struct RoomPetAnimation {
    Shared::AnimalAnim animalAnim{};
    std::string animation;

    void Fields(engine::FieldVisitor& field);
};

/// A companion that lives in an item and shows its guests how to move.
class RoomPetAnimationsController : public ItemSpineAnimationsController, public engine::ContentCheck {
public:
    void PlayIdleAnimation() override;
    void PlayHappyAnimation(Action callback);
    void PlayReadyAnimation();
    /// Never the same twice in a row, if there are several. Gives what the animal does meanwhile.
    Shared::AnimalAnim PlayRandomInteractionAnimation();
    /// The animal does what the pet does now, in step with it.
    void SyncAnimalToRoomPet(DollhouseAnimal& animal) const;

    void PlayMusic();
    void StopMusic();

    void Fields(engine::FieldVisitor& field) override;
    void FindFaults(std::vector<std::string>& faults) override;

private:
    using Animations = std::vector<RoomPetAnimation>;

    Shared::AnimalAnim AnimalAnimOf(const std::string& animation) const;

    Animations idleAnimList;
    Animations interactionAnimList;
    Animations happyAnimList;
    RoomPetAnimation readyAnim;
    Sfx interactionMusicSfx;

    int lastInteractionAnimIndex = -1;
    KeptSound music;
};

}
