#pragma once
#include "tessary/hexgame/board/tiles/EmptyTileBase.h"

namespace Tessary::HexGame::Tiles {

/// A plain free cell.
class EmptyDefaultTile : public EmptyTileBase {
public:
    TileTraits InitTraits() const override { return {.kind = TileKind::Empty}; }
    bool CanRemoveAnimal() const override { return true; }

protected:
    void DamageEmptyTile(Action callback) override { callback(); }
};

}
