#include "tessary/hexgame/board/EmptyDefaultTile.h"

namespace Tessary::HexGame::Tiles {

namespace {
const engine::Registered<EmptyDefaultTile> registered{"EmptyDefaultTile"};
}

}
