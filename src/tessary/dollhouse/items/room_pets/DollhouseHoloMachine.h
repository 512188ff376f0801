#pragma once
#include "tessary/dollhouse/items/room_pets/DollhouseRoomPetItemBase.h"

namespace Tessary::Dollhouse {

class HoloMachineAnimatorController;

/// Its guest pushes the button, and a pet of light shows it some exercise.
class DollhouseHoloMachine : public DollhouseRoomPetItemBase {
public:
    void Fields(engine::FieldVisitor& field) override;

protected:
    Routine Interact(Ref<DollhouseAnimal> animal) override;

private:
    Ref<HoloMachineAnimatorController> holoMachineAnimController;
    // Seconds.
    float timeUntilSync = 1;
    float timeUntilExercise = 1;
    vec2 exerciseTimeMinMax{6, 10};
};

}
