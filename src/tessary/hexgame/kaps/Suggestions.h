#pragma once
#include "tessary/hexgame/board/TileSelector.h"

namespace Tessary::HexGame {
class BoosterButton;
class Kap;
}

namespace Tessary::HexGame::Tiles {

class TilesController;

/// A move worth suggesting.
struct KapPlacement {
    Ref<Kap> kap;
    Ref<EmptyTileBase> emptyTile;
    TileList<TileBase> targetTiles;
};
struct BoosterPlacement {
    Ref<TileBase> tile;
    TileList<TileBase> targetTiles;
};

/// The first kap with a useful move, and its best cell.
std::optional<KapPlacement> TryGetKapForPlacement(const TilesController& board,
                                                  std::span<const Ref<Kap>> spawnedKaps);
/// The best move of all kaps, on any free cell, whether it accepts an animal now or not.
std::optional<KapPlacement> TryGetBestTileForKapPlacement(const TilesController& board,
                                                          std::span<const Ref<Kap>> spawnedKaps);
std::optional<BoosterPlacement> TryGetBestTileForBoosterPlacement(const TilesController& board,
                                                                  const BoosterButton& boosterButton);
TileBase* TryGetCenterTileForBoosterPlacement(const TilesController& board,
                                              const BoosterButton& boosterButton);

}
