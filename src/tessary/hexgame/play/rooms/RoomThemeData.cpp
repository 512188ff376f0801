#include "tessary/hexgame/play/rooms/RoomThemeData.h"

#include "tessary/hexgame/board/TileData.h"
#include "tessary/hexgame/play/goals/RequirementsCharacterBase.h"
#include "tessary/hexgame/play/rooms/Background.h"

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
