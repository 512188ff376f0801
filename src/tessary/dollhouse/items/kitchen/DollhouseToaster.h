#pragma once
#include "tessary/dollhouse/items/DollhouseItemBase.h"
#include "tessary/shared/animation/characters/AnimalAnimationsData.h"
#include "tessary/shared/world/AnimalSpeciesType.h"

namespace engine {
class BoneFollower;
}
namespace Tessary::Collection {
class AnimalEatingSkinData;
}

namespace Tessary::Dollhouse {

class ToasterAnimatorController;
class ToasterFood;

/// How animals of one kind reach the lever.
struct AnimalJumpSettings {
    AnimalSpeciesType species = AnimalSpeciesType::Pompkins;
    Shared::AnimalAnim jumpAnim = Shared::AnimalAnim::TouchUpper;
    /// Beside what the animation shows.
    float jumpHeight = 0;

    void Fields(engine::FieldVisitor& field);
};

/// Its guest jumps at the lever, waits, and catches the toast that comes flying.
class DollhouseToaster : public DollhouseItemBase {
public:
    void Fields(engine::FieldVisitor& field) override;
    void FindFaults(std::vector<std::string>& faults) override;

protected:
    void OnWake() override;
    Routine Interact(Ref<DollhouseAnimal> animal) override;
    void Rest(DollhouseAnimal& animal) override;

private:
    Routine PressLever(Ref<DollhouseAnimal> animal);
    void MoveAnimal(DollhouseAnimal& animal, vec3 target, float delay);
    const AnimalJumpSettings& JumpOf(const DollhouseAnimal& animal) const;

    Ref<ToasterAnimatorController> toasterAnimController;
    Asset<Collection::AnimalEatingSkinData> animalEatingSkinData;
    std::vector<AnimalJumpSettings> animalJumpSettingsList;
    // Seconds.
    float toastingTime = 2;
    float animalJumpTime = 0.3f;
    /// In the air, once the lever is down.
    float animalSuspendJumpTime = 0.1f;
    /// Until the food flies, since the toaster shakes.
    float foodShootDelay = 0.1f;
    /// Where the food flies: a sibling of it that follows the paw.
    Ref<engine::BoneFollower> foodTarget;
    /// While nobody catches anything.
    vec3 foodTargetPos{0};
    Ref<ToasterFood> food;

    engine::TweenSlot animalJump;
};

}
