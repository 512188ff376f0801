#include "tessary/collection/kaps/KapIcons.h"

#include "engine/drawing/Sprite.h"

namespace Tessary::Collection {

namespace {
const engine::RegisteredData<DollhouseRoomKapIconDataList> registeredRoom{"DollhouseRoomKapIconDataList"};
const engine::RegisteredData<AllKapIconDataList> registeredAll{"AllKapIconDataList"};
}

void KapIconData::Fields(engine::FieldVisitor& field) {
    field("colorType", colorType);
    field("icon", icon);
}

void DollhouseRoomKapIconDataList::Fields(engine::FieldVisitor& field) {
    field("roomType", roomType);
    field("iconDataList", iconDataList);
}

Asset<engine::Sprite> DollhouseRoomKapIconDataList::TryGetIcon(TileColorType colorType) const {
    for (const KapIconData& data : iconDataList)
        if (data.colorType == colorType) return data.icon;
    return nullptr;
}

void AllKapIconDataList::Fields(engine::FieldVisitor& field) {
    field("iconDataList", iconDataList);
}

Asset<engine::Sprite> AllKapIconDataList::TryGetIcon(DollhouseRoomType roomType,
                                                     TileColorType colorType) const {
    const auto room = TryGetIconDataList(roomType);
    return room ? room->TryGetIcon(colorType) : nullptr;
}

Asset<DollhouseRoomKapIconDataList> AllKapIconDataList::TryGetIconDataList(DollhouseRoomType roomType) const {
    for (const auto& room : iconDataList)
        if (room->RoomType() == roomType) return room;
    return nullptr;
}

}
