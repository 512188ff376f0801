#include "tessary/hexgame/rules/BoardModel.h"

#include <algorithm>

#include "tessary/hexgame/rules/grid/HexCellsLogic.h"

namespace Tessary::HexGame::Tiles {

TileModel* BoardModel::GetCellMate(const TileModel& tile) const {
    const auto mate = std::ranges::find_if(
        tiles, [&](const TileModel* other) { return other != &tile && other->Cell() == tile.Cell(); });
    return mate == tiles.end() ? nullptr : *mate;
}

bool BoardModel::Remove(TileModel& tile) {
    const auto place = std::ranges::find(tiles, &tile);
    if (place == tiles.end()) return false;
    if (tile.isReserved) RemoveReservedTile(tile);
    tiles.erase(place);
    return true;
}

void BoardModel::SetAsReserved(TileModel& tile) {
    tile.Target(true);
    tile.isReserved = true;
}

void BoardModel::RemoveReservedTile(TileModel& tile) {
    tile.Target(false);
    tile.isReserved = false;
}

ColorCount BoardModel::GetColorCount() const {
    ColorCount counts;
    for (const TileModel* tile : tiles)
        if (tile->Traits().kind == TileKind::Color) ++counts[tile->Traits().color];
    return counts;
}

int BoardModel::GetCount(TileKind kind) const {
    return static_cast<int>(
        std::ranges::count_if(tiles, [&](const TileModel* tile) { return tile->Traits().kind == kind; }));
}

bool BoardModel::HasTileBlocks(TileBlockType blockType) const {
    return std::ranges::any_of(
        tiles, [&](const TileModel* tile) { return tile->HasBlock() && tile->BlockType() == blockType; });
}

bool BoardModel::HasEnemies() const {
    return std::ranges::any_of(tiles, [](const TileModel* tile) {
        return tile->Traits().kind == TileKind::Enemy && !tile->WillBeDestroyed();
    });
}

bool BoardModel::IsAwaitingTiles() const {
    return std::ranges::any_of(tiles, [](const TileModel* tile) { return tile->IsReserved(); });
}

bool BoardModel::WillAllTilesBeDestroyed() const {
    return !IsAwaitingTiles() && std::ranges::all_of(tiles, [](const TileModel* tile) {
        const TileKind kind = tile->Traits().kind;
        return tile->IsEmpty() || kind == TileKind::Enemy ||
               (kind == TileKind::Color && tile->WillBeDestroyed());
    });
}

bool BoardModel::IsAllPuzzleTilesRevealed(std::span<const ivec3> puzzleCells) const {
    return !puzzleCells.empty() && std::ranges::all_of(puzzleCells, [&](ivec3 cell) {
        return std::ranges::any_of(tiles, [&](const TileModel* tile) {
            return tile->Cell() == cell && (tile->IsEmpty() || tile->WillBeDestroyed());
        });
    });
}

bool BoardModel::HasTargetNearby(ivec3 cell) const {
    return std::ranges::any_of(tiles, [&](const TileModel* tile) {
        return HexCellsLogic::IsNearbyCell(cell, tile->Cell()) && tile->CanBeTargetedByAny();
    });
}

}
