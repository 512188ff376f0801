#pragma once
#include "tessary/hexgame/rules/levels/CustomCellTileType.h"
#include "tessary/hexgame/rules/TileColorLogic.h"
#include "tessary/hexgame/rules/TileModel.h"

namespace Tessary::HexGame::Tiles {

class GridLayoutData;
class LevelData;
struct BlockedCell;

/// The tiles that a room has, beside those of every colour.
struct TileCatalogue {
    /// The first is the plain one.
    std::vector<TileTraits> emptyTiles{{.kind = TileKind::Empty}};
    std::vector<TileTraits> enemyTiles;
    std::vector<TileBlockType> blocks;
};

// The same in every room.
TileTraits TraitsOf(CustomCellTileType type);
TileTraits TraitsOf(TileColorType color);

/// What layouts and random boards hold beside colour tiles.
struct SpecialTileCounts {
    int emptyTileCount = 0;
    int enemyCount = 0;
    /// Undefined for a random one each.
    TileEnemyType enemyType = TileEnemyType::Undefined;
    int tileBlockCount = 0;
    TileBlockType blockType = TileBlockType::Undefined;
    int doubleDestroyTileCount = 0;
    int spawnerTileCount = 0;
    /// Random boards group their colours, too.
    bool notRandomColorTilePlacement = false;

    void Fields(engine::FieldVisitor& field);
};

/// What will lie on a cell.
struct PlannedTile {
    ivec3 cell{0};
    TileTraits traits;
    /// Its place in the room's list of empty or enemy tiles.
    int variant = 0;
    TileBlockType block = TileBlockType::Undefined;
};

/// Decides what lies on each cell of a new board. Colours come in groups around cells on which an animal can
/// stand, so that each of the level's animals finds something to hit.
class BoardPlan {
public:
    BoardPlan(const TileColors& colorTypes, const AnimalDataList& selectedAnimalData,
              TileCatalogue catalogue);

    void Fill(const LevelData& levelData);
    void Fill(const GridLayoutData& gridLayoutData, const SpecialTileCounts& counts);
    void FillRandom(std::vector<ivec3> cells, const SpecialTileCounts& counts);

    /// In the order in which they are to be created.
    const std::vector<PlannedTile>& Tiles() const { return tiles; }
    /// Those that begin covered, among which a puzzle can hide.
    const std::vector<ivec3>& HiddenCells() const { return hiddenCells; }

    /// Groups tiles of one colour around free cells until no more group fits, and returns how many there are.
    /// Cells that got a tile move from `occupiedCells` to `emptyCells`, since they will be free one day.
    int LoadCellsByColor(std::vector<ivec3>& emptyCells, std::vector<ivec3>& occupiedCells);

private:
    using Cells = std::vector<ivec3>;

    void Lay(ivec3 cell, const TileTraits& traits, int variant = 0);
    void LayColor(ivec3 cell, TileColorType color);
    void LayEmpty(const Cells& cells);
    void LayEnemy(ivec3 cell, TileEnemyType enemyType);
    void LoadSpecialTiles(Cells& cells, const SpecialTileCounts& counts);
    /// Around the first of the free cells that has enough neighbours; returns how many tiles that took, 0 for
    /// none.
    struct Group {
        TileColorType color;
        int min;
        int max;
        int leftover;
    };
    int LoadGroup(Cells& emptyCells, Cells& occupiedCells, const Group& group);
    /// Every cell gets a colour, by how many animals hit it.
    void LoadCellsRandomByColor(Cells& cells);
    void PlaceTileBlocks(const std::vector<BlockedCell>& blockedCells);
    void PlaceRandomTileBlocks(const SpecialTileCounts& counts);

    TileColors colorTypes;
    AnimalDataList selectedAnimalData;
    TileCatalogue catalogue;
    std::vector<PlannedTile> tiles;
    Cells hiddenCells;
};

}
