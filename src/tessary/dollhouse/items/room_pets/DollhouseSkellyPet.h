#pragma once
#include "tessary/dollhouse/items/room_pets/DollhouseRoomPetItemBase.h"

namespace Tessary::Dollhouse {

/// A small skeleton that dances with its guest.
class DollhouseSkellyPet : public DollhouseRoomPetItemBase {
public:
    void Fields(engine::FieldVisitor& field) override;

protected:
    Routine Interact(Ref<DollhouseAnimal> animal) override;

private:
    // Seconds.
    float timeUntilDance = 1.5f;
    vec2 danceTimeMinMax{6, 10};
};

}
