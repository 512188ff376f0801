#pragma once
#include "tessary/hexgame/board/tiles/TileBlockBase.h"

namespace Tessary::HexGame::Tiles {

/// Freezes a tile: it can be seen, but stands still until a hit breaks the ice.
class IceTileBlock : public TileBlockBase {
public:
    Tiles::TileBlockType TileBlockType() const override { return Tiles::TileBlockType::IceBlock; }

    void Fields(engine::FieldVisitor& field) override;

protected:
    void ApplyTileVisuals(TileBase& tile) override;
    void UncoverTile(TileBase& tile) override;
};

}
