#include "tessary/hexgame/rules/TileTargets.h"

#include <algorithm>
#include <cstdlib>

#include "engine/time/Random.h"
#include "tessary/hexgame/rules/grid/HexCellsLogic.h"

namespace Tessary::HexGame::Tiles::TileTargets {

namespace {

template <class Test>
TileModelList Filter(TileModels tiles, Test test) {
    TileModelList found;
    std::ranges::copy_if(tiles, std::back_inserter(found), [&](TileModel* tile) { return test(*tile); });
    return found;
}

bool Contains(const TileModelList& tiles, const TileModel* tile) {
    return std::ranges::count(tiles, tile) > 0;
}

/// In random order, those without a block first.
void ShuffleBlockedLast(TileModelList& tiles) {
    engine::Random::Shuffle(tiles);
    std::ranges::stable_partition(tiles, [](const TileModel* tile) { return !tile->HasBlock(); });
}

/// An enemy looks further away than the next cell if it can.
TileModel* PickAwayFrom(ivec3 cell, const TileModelList& candidates) {
    const auto away = std::ranges::find_if(
        candidates, [&](const TileModel* tile) { return !HexCellsLogic::IsNearbyCell(cell, tile->Cell()); });
    return away != candidates.end() ? *away : engine::Random::Pick(candidates);
}

bool Spreads(const TileModel& tile) {
    const TileKind kind = tile.Traits().kind;
    return tile.IsEmpty() || kind == TileKind::Color;
}

}

TileModelList GetNearbyTiles(TileModels tiles, ivec3 cell) {
    return Filter(tiles,
                  [&](const TileModel& tile) { return HexCellsLogic::IsNearbyCell(cell, tile.Cell()); });
}

TileModelList GetTargetTiles(TileModels tiles, ivec3 cell, std::span<const TileColorType> colors) {
    return Filter(tiles, [&](const TileModel& tile) {
        return HexCellsLogic::IsNearbyCell(cell, tile.Cell()) &&
               std::ranges::any_of(colors, [&](TileColorType color) { return tile.CanBeTargeted(color); });
    });
}

Placement GetBestEmptyTile(TileModels tiles, TileModels emptyTiles, std::span<const TileColorType> colors) {
    Placement best;
    for (TileModel* emptyTile : emptyTiles) {
        TileModelList targets = GetTargetTiles(tiles, emptyTile->Cell(), colors);
        if (targets.size() > best.targetTiles.size()) best = {emptyTile, std::move(targets)};
    }
    return best;
}

TileModelList GetConnectedTargetTiles(TileModels tiles, TileModel& selectedTile, TileColorType color) {
    TileModelList area{&selectedTile};
    for (std::size_t i = 0; i < area.size(); ++i) {
        const TileModel& from = *area[i];
        if (!Spreads(from) || from.BlockType() == TileBlockType::UnknownBlock) continue;
        for (TileModel* tile : GetNearbyTiles(tiles, from.Cell()))
            if (Spreads(*tile) && tile->CanBeTargeted(color) && tile->CanConnect(color) &&
                !Contains(area, tile))
                area.push_back(tile);
    }
    return area;
}

TileModelList GetRandomTargetTiles(TileModels tiles, TileModel* selectedTile, int maxCount) {
    TileModelList targets = Filter(tiles, [&](const TileModel& tile) {
        return tile.CanBeTargetedByAny() && (!selectedTile || tile.Cell() != selectedTile->Cell());
    });
    engine::Random::Shuffle(targets);
    targets.resize(std::min(targets.size(), static_cast<std::size_t>(maxCount)));
    if (selectedTile) targets.insert(targets.begin(), selectedTile);
    return targets;
}

TileModelList GetTargetTilesInARow(TileModels tiles, ivec3 cell) {
    TileModelList row = Filter(
        tiles, [&](const TileModel& tile) { return tile.Cell().y == cell.y && tile.CanBeTargetedByAny(); });
    const auto nearest = std::ranges::min_element(
        row, {}, [&](const TileModel* tile) { return std::abs(tile->Cell().x - cell.x); });
    if (nearest != row.end()) std::rotate(row.begin(), nearest, nearest + 1);
    return row;
}

TileModel* TryGetRandomEmptyTile(TileModels tiles, ivec3 cell, TileEnemyType enemyType) {
    TileModelList candidates = Filter(tiles, [&](const TileModel& tile) {
        return tile.IsEmpty() && tile.CanBeTargeted(enemyType) && !tile.IsReserved();
    });
    if (candidates.size() < 2) return nullptr;
    ShuffleBlockedLast(candidates);
    return PickAwayFrom(cell, candidates);
}

TileModel* TryGetColorTileWithNoBlock(TileModels tiles, ivec3 cell, TileEnemyType enemyType) {
    TileModelList candidates = Filter(tiles, [&](const TileModel& tile) {
        return tile.Traits().kind == TileKind::Color && tile.CanBeTargeted(enemyType);
    });
    if (candidates.empty()) return nullptr;
    engine::Random::Shuffle(candidates);
    return PickAwayFrom(cell, candidates);
}

TileModelList GetAvailableEmptyTiles(TileModels tiles) {
    TileModelList free = Filter(tiles, [&](const TileModel& tile) {
        return tile.IsEmpty() && !tile.HasAnimal() && !tile.IsReserved() &&
               !GetNearbyTiles(tiles, tile.Cell()).empty();
    });
    ShuffleBlockedLast(free);
    return free;
}

}
