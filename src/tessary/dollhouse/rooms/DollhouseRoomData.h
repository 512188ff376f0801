#pragma once
#include "tessary/dollhouse/rooms/WallpaperData.h"
#include "tessary/shared/world/DollhouseRoomType.h"

namespace Tessary::Dollhouse {

/// Which room of the house a room is, and how it is papered.
class DollhouseRoomData : public engine::DataAsset {
public:
    DollhouseRoomType roomType = DollhouseRoomType::ColorRoom;
    /// How many animals live in it when the house fills.
    int targetAnimalCount = 0;

    Asset<WallpaperData> wallpaperData;
    // How often the pattern repeats to the right and upwards, and where it begins.
    engine::vec4 wallTiling{1, 1, 0, 0};
    engine::vec4 sideWallTiling{1, 1, 0, 0};
    engine::vec4 roomDividerWallTiling{0};
    Asset<WallpaperData> floorData;
    vec2 floorTiling{1};

    void Fields(engine::FieldVisitor& field) override;
};

}
