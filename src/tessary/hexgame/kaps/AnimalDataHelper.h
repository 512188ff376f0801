#pragma once
#include <span>

#include "tessary/collection/AnimalData.h"

namespace Tessary::HexGame::Tiles {
class TileModel;
class TilesController;
}

namespace Tessary::HexGame {

using Collection::AnimalDataList;

/// Chooses the animals of a level and the order in which the child gets them.
class AnimalDataHelper {
public:
    /// All that exist, or the player's own, the latest first.
    static AnimalDataList GetAllAnimalData(bool allAnimals);

    struct Selection {
        /// May be fewer than asked for.
        AnimalDataList animals;
        /// What the board is made of.
        std::vector<TileColorType> colorTypes;
    };
    /// Before the board is built. Animals that were never on a board come first.
    static Selection SelectAnimalData(bool useAllAnimalData, int maxAllowedColorCount,
                                      int maxAnimalCountToSelect);

    /// Once the board is there: the first animals can hit what lies around its free cells.
    static void OrderAnimalData(const Tiles::TilesController& tilesController,
                                AnimalDataList& selectedAnimalData);
    static void OrderAnimalData(std::span<Tiles::TileModel* const> tiles, AnimalDataList& selectedAnimalData);
};

}
