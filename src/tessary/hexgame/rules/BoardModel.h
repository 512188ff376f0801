#pragma once
#include "tessary/hexgame/rules/levels/CustomCellTileType.h"
#include "tessary/hexgame/rules/TileColorLogic.h"
#include "tessary/hexgame/rules/TileModel.h"

namespace Tessary::HexGame::Tiles {

using TileModels = std::span<TileModel* const>;
using TileModelList = std::vector<TileModel*>;

/// The tiles of a board in the order of their creation, and what can be said of all of them. One tile lies on
/// each cell; while one takes another's place, both do. It owns none of them.
class BoardModel {
public:
    TileModels Tiles() const { return tiles; }
    /// The other tile on its cell while one of the two takes the other's place. Usually nothing.
    TileModel* GetCellMate(const TileModel& tile) const;
    void Add(TileModel& tile) { tiles.push_back(&tile); }
    /// With whatever was reserved on it. False when it does not lie here.
    bool Remove(TileModel& tile);

    // --- cells claimed by special tiles ----------------------------------------------------------
    /// Reserves a hit, too, so that no move and no other special tile takes the tile.
    void SetAsReserved(TileModel& tile);
    void RemoveReservedTile(TileModel& tile);
    /// Some tile is still on its way to its cell. Until it has landed, no move is over.
    bool IsAwaitingTiles() const;

    // --- what the level asks ---------------------------------------------------------------------
    /// In the order in which the colours come on the board.
    ColorCount GetColorCount() const;
    int GetCount(TileKind kind) const;
    bool HasTileBlocks(TileBlockType blockType) const;
    /// One that will outlive the hits on their way.
    bool HasEnemies() const;
    /// Apart from enemies, nothing but free cells and doomed colour tiles.
    bool WillAllTilesBeDestroyed() const;
    /// Every cell of the puzzle is free or will be. Never without a puzzle.
    bool IsAllPuzzleTilesRevealed(std::span<const ivec3> puzzleCells) const;
    /// An animal on this cell would find something to hit.
    bool HasTargetNearby(ivec3 cell) const;

private:
    TileModelList tiles;
};

}
