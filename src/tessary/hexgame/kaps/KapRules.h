#pragma once
#include "tessary/collection/AnimalData.h"
#include "tessary/hexgame/rules/BoardModel.h"

namespace Tessary::HexGame {

/// Which animals are worth a kap, by what lies on the board.
namespace KapRules {

/// Some tile still takes a hit of one of its colours, even if no free cell is near it now.
bool IsNecessary(const Collection::AnimalData& animal, Tiles::TileModels tiles);
/// There is a free cell from which it would hit something at once.
bool CanHit(const Collection::AnimalData& animal, Tiles::TileModels tiles);
/// Those of a level's animals that new kaps bring. Whoever is stuck on the board is not offered again.
Collection::AnimalDataList GetOffer(Collection::AnimalDataList animals, Tiles::TileModels tiles);

}

}
