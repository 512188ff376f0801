#include "tessary/hexgame/kaps/KapRules.h"

#include <algorithm>

#include "tessary/hexgame/rules/TileTargets.h"

namespace Tessary::HexGame::KapRules {

using Collection::AnimalData;
using Tiles::TileModel;

bool IsNecessary(const AnimalData& animal, Tiles::TileModels tiles) {
    return std::ranges::any_of(tiles, [&](const TileModel* tile) {
        return std::ranges::any_of(animal.ColorTypes, [&](auto color) { return tile->CanBeTargeted(color); });
    });
}

bool CanHit(const AnimalData& animal, Tiles::TileModels tiles) {
    return std::ranges::any_of(tiles, [&](const TileModel* tile) {
        return tile->CanPlaceAnimal() &&
               !Tiles::TileTargets::GetTargetTiles(tiles, tile->Cell(), animal.ColorTypes).empty();
    });
}

Collection::AnimalDataList GetOffer(Collection::AnimalDataList animals, Tiles::TileModels tiles) {
    std::erase_if(animals, [&](const auto& animal) {
        const auto holds = [&](const TileModel* tile) { return tile->AnimalData() == animal.Get(); };
        return !IsNecessary(*animal, tiles) || std::ranges::any_of(tiles, holds);
    });
    return animals;
}

}
