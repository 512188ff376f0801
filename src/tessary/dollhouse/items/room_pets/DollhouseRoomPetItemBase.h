#pragma once
#include "tessary/dollhouse/items/DollhouseItemBase.h"

namespace Tessary::Dollhouse {

class RoomPetAnimationsController;

/// An item with a pet that its guest copies. Tapped, the pet is happy, or shows its guest something new.
class DollhouseRoomPetItemBase : public DollhouseItemBase {
public:
    void Init(bool isLocked) override;

    void Fields(engine::FieldVisitor& field) override;

protected:
    void OnClicked(bool isClicked) override;
    void Rest(DollhouseAnimal& animal) override;

    /// One move after the other, for a while.
    Routine MoveTogether(Ref<DollhouseAnimal> animal);

    Ref<RoomPetAnimationsController> roomPetAnimController;

private:
    void StartMove(DollhouseAnimal& animal);

    /// Seconds of all moves.
    vec2 interactionTimeMinMax{6, 10};
    // How often a move is repeated; the larger number itself never comes up.
    int minRepeatCount = 2;
    int maxRepeatCount = 4;

    bool isMoving = false;
    int repeatsLeft = 0;
};

}
