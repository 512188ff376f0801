#include "tessary/hexgame/board/tiles/EmptyDefaultTile.h"

namespace Tessary::HexGame::Tiles {

namespace {
const engine::Registered<EmptyDefaultTile> registered{"EmptyDefaultTile"};
}

}
