#pragma once
#include <vector>

#include "engine/objects/authored/DataAsset.h"
#include "tessary/shared/world/DollhouseRoomType.h"
#include "tessary/shared/world/TileColorType.h"
#include "tessary/Tessary.h"

namespace engine {
class Sprite;
}

namespace Tessary::Collection {

/// The picture that stands for a colour, so that colour is never the only sign.
struct KapIconData {
    TileColorType colorType = TileColorType::Blue;
    Asset<engine::Sprite> icon;

    void Fields(engine::FieldVisitor& field);
};

/// The icons of all colours in levels themed after one room.
class DollhouseRoomKapIconDataList : public engine::DataAsset {
public:
    DollhouseRoomType RoomType() const { return roomType; }
    /// Nothing for a colour without an icon.
    Asset<engine::Sprite> TryGetIcon(TileColorType colorType) const;

    void Fields(engine::FieldVisitor& field) override;

private:
    DollhouseRoomType roomType = DollhouseRoomType::ColorRoom;
    std::vector<KapIconData> iconDataList;
};

/// The icons of all rooms.
class AllKapIconDataList : public engine::DataAsset {
public:
    // Nothing for a room or a colour without one.
    Asset<engine::Sprite> TryGetIcon(DollhouseRoomType roomType, TileColorType colorType) const;
    Asset<DollhouseRoomKapIconDataList> TryGetIconDataList(DollhouseRoomType roomType) const;

    void Fields(engine::FieldVisitor& field) override;

private:
    std::vector<Asset<DollhouseRoomKapIconDataList>> iconDataList;
};

}
