#pragma once
#include "engine/objects/authored/DataAsset.h"
#include "tessary/shared/world/DollhouseRoomType.h"
#include "tessary/Tessary.h"

namespace Tessary::HexGame::Tiles {
class TileData;
}

namespace Tessary::HexGame {

class Background;
class RequirementsCharacterBase;

/// What a level looks like in one of the dollhouse's rooms.
class RoomThemeData : public engine::DataAsset {
public:
    DollhouseRoomType RoomType() const { return roomType; }
    const Asset<Tiles::TileData>& TileData() const { return tileData; }
    const Background& BackgroundPrefab() const { return *backgroundPrefab; }
    const RequirementsCharacterBase& RequirementsCharacterPrefab() const {
        return *requirementsCharacterPrefab;
    }

    void Fields(engine::FieldVisitor& field) override;

private:
    DollhouseRoomType roomType = DollhouseRoomType::ColorRoom;
    Asset<Tiles::TileData> tileData;
    Ref<Background> backgroundPrefab;
    Ref<RequirementsCharacterBase> requirementsCharacterPrefab;
};

}
