#pragma once
#include "engine/authored/DataAsset.h"
#include "tessary/shared/world/DollhouseRoomType.h"

namespace Tessary::Dollhouse {

/// Which room of the house a room is.
class DollhouseRoomData : public engine::DataAsset {
public:
    DollhouseRoomType roomType = DollhouseRoomType::ColorRoom;
    /// How many animals live in it when the house fills.
    int targetAnimalCount = 0;

    void Fields(engine::FieldVisitor& field) override;
};

}
