#pragma once
#include "tessary/dollhouse/items/animation/Repetition.h"
#include "tessary/dollhouse/items/DollhouseItemBase.h"

namespace Tessary::Dollhouse {

class RoomPetAnimationsController;

/// An item with a pet that its guest copies. Tapped, the pet is happy, or shows its guest something new.
class DollhouseRoomPetItemBase : public DollhouseItemBase {
public:
    void Fields(engine::FieldVisitor& field) override;

protected:
    void OnClicked(bool isClicked) override;
    void Rest(DollhouseAnimal& animal) override;

    /// One move after the other, for so many seconds.
    Routine MoveTogether(Ref<DollhouseAnimal> animal, float time);

    Ref<RoomPetAnimationsController> roomPetAnimController;

private:
    void StartMove(DollhouseAnimal& animal);

    /// Of each move.
    RepeatCount repeatCountMinMax{2, 4};

    bool isMoving = false;
    int repeatsLeft = 0;
};

}
