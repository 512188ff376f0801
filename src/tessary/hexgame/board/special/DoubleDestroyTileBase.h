#pragma once
#include "tessary/hexgame/board/tiles/OccupiedTileBase.h"

namespace Tessary::HexGame::Tiles {

/// Takes two hits of any colour.
class DoubleDestroyTileBase : public OccupiedTileBase {
public:
    TileTraits InitTraits() const override { return {.kind = TileKind::DoubleDestroy, .lives = 2}; }
};

}
