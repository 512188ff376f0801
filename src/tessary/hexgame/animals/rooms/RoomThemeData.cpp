#include "tessary/hexgame/animals/rooms/RoomThemeData.h"

#include "tessary/hexgame/animals/rooms/Background.h"
#include "tessary/hexgame/board/TileData.h"
#include "tessary/hexgame/goals/RequirementsCharacterBase.h"

namespace Tessary::HexGame {

namespace {
const engine::RegisteredData<RoomThemeData> registered{"RoomThemeData"};
}

void RoomThemeData::Fields(engine::FieldVisitor& field) {
    field("roomType", roomType);
    field("tileData", tileData);
    field("backgroundPrefab", backgroundPrefab);
    field("requirementsCharacterPrefab", requirementsCharacterPrefab);
}

}
