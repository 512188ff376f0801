#pragma once
#include "tessary/hexgame/board/tiles/OccupiedTileBase.h"
#include "tessary/hexgame/rules/BoardPlan.h"

namespace Tessary::HexGame::Tiles {

/// Takes two hits of any colour.
class DoubleDestroyTileBase : public OccupiedTileBase {
public:
    TileTraits InitTraits() const override { return TraitsOf(CustomCellTileType::DoubleDestroyTile); }
};

}
