#pragma once
#include "tessary/hexgame/rules/BoardModel.h"

namespace Tessary::HexGame::Tiles {

/// Which tiles a move hits, and which cells suit it. Lists keep the order of the tiles they are taken from,
/// unless a random order is named; then every order is equally likely.
namespace TileTargets {

TileModelList GetNearbyTiles(TileModels tiles, ivec3 cell);

// --- animals -------------------------------------------------------------------------------------
/// What an animal of these colours would hit from this cell.
TileModelList GetTargetTiles(TileModels tiles, ivec3 cell, std::span<const TileColorType> colors);

struct Placement {
    TileModel* emptyTile = nullptr;
    TileModelList targetTiles;
};
/// The free cell from which most is hit, the first of equals; none where nothing is hit.
Placement GetBestEmptyTile(TileModels tiles, TileModels emptyTiles, std::span<const TileColorType> colors);

// --- boosters ------------------------------------------------------------------------------------
/// The area of one colour around a tile, nearest first, beginning with the tile itself. It passes over ice on
/// tiles of the colour and stops at special tiles and unknown blocks.
TileModelList GetConnectedTargetTiles(TileModels tiles, TileModel& selectedTile, TileColorType color);
/// Beside the selected tile, which comes first if there is one, up to `maxCount` others in random order.
TileModelList GetRandomTargetTiles(TileModels tiles, TileModel* selectedTile, int maxCount);
/// Those of the cell's row, beginning with the one on the cell, or else the nearest.
TileModelList GetTargetTilesInARow(TileModels tiles, ivec3 cell);

// --- enemies and spawners ------------------------------------------------------------------------
/// Not beside the enemy's own cell if possible, and rather without a block. Nothing when fewer than two are
/// free.
TileModel* TryGetRandomEmptyTile(TileModels tiles, ivec3 cell, TileEnemyType enemyType);
/// Not beside the enemy's own cell if possible.
TileModel* TryGetColorTileWithNoBlock(TileModels tiles, ivec3 cell, TileEnemyType enemyType);
/// Free cells with some neighbour, in random order, those without a block first.
TileModelList GetAvailableEmptyTiles(TileModels tiles);

}

}
