#include "tessary/hexgame/kaps/Suggestions.h"

#include <algorithm>

#include "tessary/collection/AnimalData.h"
#include "tessary/hexgame/board/tiles/EmptyTileBase.h"
#include "tessary/hexgame/board/TilesController.h"
#include "tessary/hexgame/boosters/BoosterButton.h"
#include "tessary/hexgame/kaps/Kap.h"

namespace Tessary::HexGame::Tiles {

namespace {

TileModelList Select(TileModels tiles, bool (TileModel::*test)() const) {
    TileModelList selected;
    std::ranges::copy_if(tiles, std::back_inserter(selected), test);
    return selected;
}

KapPlacement ToKapPlacement(const Ref<Kap>& kap, const TileTargets::Placement& placement) {
    return {kap, dynamic_cast<EmptyTileBase*>(placement.emptyTile), TilesOf<TileBase>(placement.targetTiles)};
}

std::ptrdiff_t CountBlocked(const TileList<TileBase>& tiles) {
    return std::ranges::count_if(tiles, [](const auto& tile) { return tile->HasBlock(); });
}

}

std::optional<KapPlacement> TryGetKapForPlacement(const TilesController& board,
                                                  std::span<const Ref<Kap>> spawnedKaps) {
    const TileModels tiles = board.Model().Tiles();
    const TileModelList emptyTiles = Select(tiles, &TileModel::CanPlaceAnimal);
    for (const auto& kap : spawnedKaps) {
        const auto best = TileTargets::GetBestEmptyTile(tiles, emptyTiles, kap->AnimalData().ColorTypes);
        if (best.emptyTile) return ToKapPlacement(kap, best);
    }
    return {};
}

std::optional<KapPlacement> TryGetBestTileForKapPlacement(const TilesController& board,
                                                          std::span<const Ref<Kap>> spawnedKaps) {
    const TileModels tiles = board.Model().Tiles();
    const TileModelList emptyTiles = Select(tiles, &TileModel::IsEmpty);
    std::optional<KapPlacement> best;
    for (const auto& kap : spawnedKaps) {
        const TileColors& colors = kap->AnimalData().ColorTypes;
        if (best && TileColorLogic::IsColorsMatch(colors, best->kap->AnimalData().ColorTypes)) continue;
        const auto placement = TileTargets::GetBestEmptyTile(tiles, emptyTiles, colors);
        if (placement.targetTiles.size() > (best ? best->targetTiles.size() : 0))
            best = ToKapPlacement(kap, placement);
    }
    return best;
}

std::optional<BoosterPlacement> TryGetBestTileForBoosterPlacement(const TilesController& board,
                                                                  const BoosterButton& boosterButton) {
    BoosterBase& booster = boosterButton.Booster();
    const auto distanceToMiddle = [&](const TileBase& tile) {
        return glm::distance(board.GetCellWorldPosition(tile.Cell()), board.GetCellWorldPosition(ivec3(0)));
    };

    BoosterPlacement best;
    for (const auto& tile : board.GetAllTiles()) {
        if (!booster.TrySelectTile(*tile)) continue;
        TileList<TileBase> targets = booster.GetTargetTiles(*tile);
        bool isBetter = targets.size() > best.targetTiles.size();
        if (best.tile && targets.size() == best.targetTiles.size() && !tile->IsEmpty())
            isBetter = CountBlocked(targets) > CountBlocked(best.targetTiles) ||
                       distanceToMiddle(*tile) < distanceToMiddle(*best.tile);
        if (isBetter) best = {tile, std::move(targets)};
    }
    if (!best.tile) return {};

    auto& targets = best.targetTiles;
    if (boosterButton.BoosterType() == BoosterType::Fish) {
        TileList<TileBase> row = targets;
        std::ranges::stable_sort(row, {}, [](const auto& tile) { return tile->Cell().x; });
        best.tile = row[row.size() / 2];
    } else if (boosterButton.BoosterType() == BoosterType::MagicWand) {
        const vec2 button(boosterButton.Position());
        std::ranges::stable_sort(targets, {}, [&](const auto& tile) {
            return glm::distance(button, vec2(tile->Object().Position()));
        });
        const auto open = std::ranges::find_if(targets, [](const auto& tile) { return !tile->HasBlock(); });
        best.tile = open != targets.end() ? *open : targets.front();
    }
    return best;
}

TileBase* TryGetCenterTileForBoosterPlacement(const TilesController& board,
                                              const BoosterButton& boosterButton) {
    TileList<TileBase> accepted = board.GetAllTiles();
    std::erase_if(accepted, [&](const auto& tile) { return !boosterButton.Booster().TrySelectTile(*tile); });
    if (accepted.empty()) return nullptr;
    std::ranges::stable_sort(accepted, {},
                             [](const auto& tile) { return std::pair(tile->Cell().y, tile->Cell().x); });
    return accepted[accepted.size() / 2].Get();
}

}
