#pragma once
#include "tessary/hexgame/board/tiles/TileBase.h"
#include "tessary/shared/animation/Direction.h"

namespace Tessary::HexGame::Tiles {

class EmptyTileBase;
class OccupiedColorTile;

/// The board as its tiles know it: what they may ask of it, and what special ones do to their neighbours.
class TileBoard {
public:
    virtual ~TileBoard() = default;

    // --- places ----------------------------------------------------------------------------------
    virtual vec3 GetCellWorldPosition(ivec3 cell) const = 0;
    /// Degrees about x.
    virtual float TilemapRotation() const = 0;
    /// Where somebody on the first cell looks to see the second; `offset` world units to a side are neutral.
    virtual Shared::Direction GetDirection(ivec3 startCell, ivec3 endCell, float offset) const = 0;
    /// A part of the hidden puzzle lies below the cell.
    virtual bool TryShowPuzzleMask(ivec3 cell) const = 0;

    // --- new tiles and old ones ------------------------------------------------------------------
    virtual EmptyTileBase& CreateEmptyTile(ivec3 cell, TileAppearance appearance) = 0;
    virtual OccupiedColorTile& CreateColorTile(TileColorType color, ivec3 cell,
                                               TileAppearance appearance) = 0;
    virtual OccupiedColorTile& CreateRandomColorTile(ivec3 cell, TileAppearance appearance) = 0;
    /// One of the level's colours.
    virtual TileColorType GerRandomTileColor() const = 0;
    /// Nothing when the tile does not take such a block.
    virtual TileBlockBase* TrySpawnTileBlock(TileBase& tile, TileBlockType blockType) = 0;
    /// Moves a tile that lies on the board already.
    virtual void PlaceTileAtSelectedCell(TileBase& tile, ivec3 cell) = 0;
    /// Takes off a tile in whose place another lies already, and fades it out. No hit, and no event. Nothing
    /// happens to one that is off; one whose place nobody took stays.
    virtual void DestroyTile(TileBase& tileToDestroy, float time, float delay) = 0;
    /// The rules forget a tile whose object goes.
    virtual void Forget(TileBase& tile) = 0;
    /// Only its picture: for the rules it lies there all the same.
    virtual void HideTile(TileBase& tile) = 0;
    virtual void ShowTile(TileBase& tile, TileAnimType animType) = 0;

    // --- neighbours ------------------------------------------------------------------------------
    /// For a special tile that sends another one here: until then nobody else may use the cell.
    virtual void SetAsReserved(TileBase& tile) = 0;
    virtual void RemoveReservedTile(TileBase& tile) = 0;
    /// Where an enemy of that kind on this cell goes or throws something; nothing when there is no room.
    virtual EmptyTileBase* TryGetRandomEmptyTile(ivec3 cell, TileEnemyType enemyType) const = 0;
    virtual OccupiedColorTile* TryGetColorTileWithNoBlock(ivec3 cell, TileEnemyType enemyType) const = 0;
    /// On which new tiles can land.
    virtual std::vector<Ref<EmptyTileBase>> GetAvailableEmptyTiles() const = 0;
};

}
