#pragma once
#include <optional>

#include "engine/maths/Maths.h"
#include "tessary/hexgame/rules/TileColorLogic.h"
#include "tessary/Tessary.h"

namespace Tessary::HexGame::Tiles {
class TileBase;
class TilesController;
}

namespace Tessary::HexGame {

using engine::ivec3;

/// What a kind of booster hits. It only chooses; whoever plays the move marks and damages the tiles.
class BoosterBase : public Component {
public:
    void SetReferences(Tiles::TilesController& newTilesController);
    Tiles::TilesController& TilesController() const { return *tilesController; }

    /// The tile at which a booster points that hangs there, or nothing.
    Tiles::TileBase* TrySelectTile(vec3 position);
    /// Whether it can be dropped on that tile; it prepares itself for it.
    virtual bool TrySelectTile(Tiles::TileBase& tile) = 0;
    /// What it hits from there, perhaps nothing.
    virtual std::vector<Ref<Tiles::TileBase>> GetTargetTiles(Tiles::TileBase& selectedTile) = 0;
    /// What its effect is to show; empty for no colour of its own.
    virtual TileColors GetColorTypes() const { return {}; }

private:
    Ref<Tiles::TilesController> tilesController;
};

/// Hits the area of one colour around the chosen tile, or a tile without a colour alone.
class ConnectedTilesBooster : public BoosterBase {
public:
    bool TrySelectTile(Tiles::TileBase& tile) override;
    std::vector<Ref<Tiles::TileBase>> GetTargetTiles(Tiles::TileBase& selectedTile) override;
    TileColors GetColorTypes() const override;

private:
    /// Of the last tile that was accepted.
    std::optional<TileColorType> targetColorType;
};

/// Hits a fixed pattern around the chosen tile.
class CustomTileSelectionBooster : public BoosterBase {
public:
    bool TrySelectTile(Tiles::TileBase& /*tile*/) override { return true; }
    std::vector<Ref<Tiles::TileBase>> GetTargetTiles(Tiles::TileBase& selectedTile) override;

    void Fields(engine::FieldVisitor& field) override;

private:
    /// Columns and rows from the chosen cell.
    std::vector<vec2> cells;
    /// The same for the rows that lie half a cell further right.
    std::vector<vec2> offsetRowCells;
};

/// Hits some tiles anywhere, the chosen one among them if it can be hit.
class RandomTilesBooster : public BoosterBase {
public:
    bool TrySelectTile(Tiles::TileBase& /*tile*/) override { return true; }
    std::vector<Ref<Tiles::TileBase>> GetTargetTiles(Tiles::TileBase& selectedTile) override;
};

/// Hits the row of the chosen tile.
class TileRowBooster : public BoosterBase {
public:
    bool TrySelectTile(Tiles::TileBase& /*tile*/) override { return true; }
    std::vector<Ref<Tiles::TileBase>> GetTargetTiles(Tiles::TileBase& selectedTile) override;
};

}
