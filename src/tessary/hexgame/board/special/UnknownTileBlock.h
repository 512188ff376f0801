#pragma once
#include "tessary/hexgame/board/tiles/TileBlockBase.h"

namespace Tessary::HexGame::Tiles {

/// Hides what lies on a tile under a question mark. A hit reveals it.
class UnknownTileBlock : public TileBlockBase {
public:
    Tiles::TileBlockType TileBlockType() const override { return Tiles::TileBlockType::UnknownBlock; }

    void Fields(engine::FieldVisitor& field) override;

protected:
    void ApplyTileVisuals(TileBase& tile) override;
    void RemoveTileVisuals(TileBase& tile, Action callback, bool animate) override;
};

}
