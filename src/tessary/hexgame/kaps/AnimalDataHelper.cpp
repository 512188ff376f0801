#include "tessary/hexgame/kaps/AnimalDataHelper.h"

#include <algorithm>
#include <functional>
#include <tuple>

#include "engine/time/Random.h"
#include "tessary/collection/AnimalManager.h"
#include "tessary/collection/UsedKapsData.h"
#include "tessary/hexgame/board/TilesController.h"
#include "tessary/hexgame/rules/TileTargets.h"

using engine::ivec3;
using engine::Random;
using Tessary::Collection::AnimalData;
using Tessary::Collection::AnimalManager;
using Tessary::Collection::UsedKapsData;
using namespace Tessary::HexGame::Tiles;

namespace Tessary::HexGame {

namespace {

using Animal = Asset<AnimalData>;

template <class List, class Item>
bool Contains(const List& list, const Item& item) {
    return std::ranges::find(list, item) != list.end();
}

bool IsUsed(const Animal& animal) {
    return UsedKapsData::IsUsed(animal->FullKey());
}

// --- which animals ------------------------------------------------------------------------------------

/// At least `maxColors`, if the animals have so many. Colours with enough animals of their own come first;
/// `minSingleColorKapCount` falls until there are enough colours.
TileColors FindCandidateColors(const AnimalDataList& animals, std::size_t maxColors,
                               int& minSingleColorKapCount) {
    TileColors candidateColors;
    bool isMultiColorAllowed = false;
    while (candidateColors.size() < maxColors) {
        for (const auto& [color, count] : TileColorLogic::GetColorCount(animals)) {
            const auto singles = std::ranges::count_if(animals, [&](const Animal& animal) {
                return animal->ColorTypes.size() == 1 && animal->HasColor(color);
            });
            const bool isEligible =
                singles >= minSingleColorKapCount || (isMultiColorAllowed && count > singles);
            if (isEligible && !Contains(candidateColors, color)) candidateColors.push_back(color);
        }
        if (candidateColors.size() >= maxColors) break;
        if (minSingleColorKapCount > 1) {
            --minSingleColorKapCount;
        } else if (!isMultiColorAllowed) {
            isMultiColorAllowed = true;
        } else {
            break;
        }
    }
    return candidateColors;
}

/// One that hits only this colour, rather one that is new on the board.
Animal PickSingleColorAnimal(const AnimalDataList& animals, const AnimalDataList& selected,
                             TileColorType color) {
    AnimalDataList candidates;
    for (const Animal& animal : animals)
        if (animal->ColorTypes.size() == 1 && animal->HasColor(color) && !Contains(selected, animal))
            candidates.push_back(animal);
    Random::Shuffle(candidates);
    const auto best = std::ranges::min_element(candidates, {}, IsUsed);
    return best == candidates.end() ? nullptr : *best;
}

/// One that hits this colour and none that the board lacks.
Animal PickFittingAnimal(const AnimalDataList& animals, const AnimalDataList& selected, TileColorType color,
                         const TileColors& colors) {
    AnimalDataList candidates;
    for (const Animal& animal : animals) {
        const bool fits =
            animal->IsUniversal() ||
            std::ranges::all_of(animal->ColorTypes, [&](TileColorType own) { return Contains(colors, own); });
        if (fits && animal->HasColor(color) && !Contains(selected, animal)) candidates.push_back(animal);
    }
    const auto best = std::ranges::min_element(candidates, {}, [&](const Animal& animal) {
        const bool isPair = animal->ColorTypes.size() == 2 && animal->ColorTypes.front() == color;
        return std::tuple(IsUsed(animal), !isPair, !animal->IsUniversal());
    });
    return best == candidates.end() ? nullptr : *best;
}

// --- in which order -----------------------------------------------------------------------------------

/// What the first kaps should hit: a walk over the board, from its free cells outwards.
struct Walk {
    /// One for each cell from which something new was reached: whether there were colours.
    std::vector<bool> stepKinds;
    // One for each colour that was found there.
    TileColors stepColors;
    std::vector<ivec3> stepCells;
};

TileModelList TakeNearbyTiles(TileModelList& tiles, ivec3 cell) {
    TileModelList nearby = TileTargets::GetNearbyTiles(tiles, cell);
    std::ranges::stable_sort(nearby, {},
                             [](const TileModel* tile) { return std::pair(tile->Cell().x, tile->Cell().y); });
    std::erase_if(tiles, [&](TileModel* tile) { return Contains(nearby, tile); });
    return nearby;
}

/// Those with most of the remaining tiles around them first.
void AddCells(std::vector<ivec3>& cells, TileModelList tiles, const TileModelList& remaining) {
    std::ranges::stable_sort(tiles, std::greater(), [&](const TileModel* tile) {
        return TileTargets::GetNearbyTiles(remaining, tile->Cell()).size();
    });
    for (const TileModel* tile : tiles) cells.push_back(tile->Cell());
}

/// Most tiles first, then fewest of them under blocks, then most animals that hit it.
TileColors RankColors(const TileModelList& tiles, const AnimalDataList& animals) {
    ColorCount counts;
    ColorCount blocked;
    for (const TileModel* tile : tiles) {
        ++counts[tile->Traits().color];
        if (tile->HasBlock()) ++blocked[tile->Traits().color];
    }
    const ColorCount carriers = TileColorLogic::GetColorCount(animals);
    TileColors colors;
    for (const auto& [color, count] : counts) colors.push_back(color);
    std::ranges::stable_sort(colors, {}, [&](TileColorType color) {
        return std::tuple(-counts.Of(color), blocked.Of(color), -carriers.Of(color));
    });
    return colors;
}

Walk WalkOverBoard(TileModels tiles, const AnimalDataList& animals) {
    std::vector<ivec3> cells;
    for (const TileModel* tile : tiles)
        if (tile->IsEmpty() && !tile->HasBlock()) cells.push_back(tile->Cell());
    TileModelList colorTiles;
    TileModelList otherTiles;
    for (TileModel* tile : tiles) {
        if (tile->Traits().kind == TileKind::Color) {
            colorTiles.push_back(tile);
        } else if (!Contains(cells, tile->Cell())) {
            otherTiles.push_back(tile);
        }
    }

    Walk walk;
    for (std::size_t i = 0; i < cells.size(); ++i) {
        const ivec3 cell = cells[i];
        const TileModelList nearby = TakeNearbyTiles(colorTiles, cell);
        for (const TileColorType color : RankColors(nearby, animals)) {
            walk.stepColors.push_back(color);
            walk.stepCells.push_back(cell);
        }
        AddCells(cells, nearby, colorTiles);

        const TileModelList otherNearby = TakeNearbyTiles(otherTiles, cell);
        TileModelList remaining = colorTiles;
        remaining.insert(remaining.end(), otherTiles.begin(), otherTiles.end());
        AddCells(cells, otherNearby, remaining);

        if (!nearby.empty() || !otherNearby.empty()) walk.stepKinds.push_back(!nearby.empty());
    }
    return walk;
}

/// The best of those that hit the colour: new on the board, or with several colours around the cell.
AnimalDataList::iterator FindForColor(AnimalDataList& animals, TileColorType color,
                                      const TileModelList& around) {
    const auto hits = [&](const Animal& animal) {
        return std::ranges::count_if(animal->ColorTypes, [&](TileColorType own) {
            return std::ranges::any_of(around, [&](const TileModel* tile) { return tile->IsColor(own); });
        });
    };
    const auto best = std::ranges::min_element(animals, {}, [&](const Animal& animal) {
        return std::tuple(!animal->HasColor(color), IsUsed(animal), hits(animal) < 2);
    });
    return best != animals.end() && (*best)->HasColor(color) ? best : animals.end();
}

/// One with the colour that most of them have.
AnimalDataList::iterator FindForMostCommonColor(AnimalDataList& animals) {
    const auto color = TileColorLogic::TryGetMaxColor(TileColorLogic::GetColorCount(animals));
    return std::ranges::min_element(
        animals, {}, [&](const Animal& animal) { return !color || !animal->HasColor(*color); });
}

}

AnimalDataList AnimalDataHelper::GetAllAnimalData(bool allAnimals) {
    if (allAnimals) return AnimalManager::Instance->GetAllAnimalsData();
    AnimalDataList animals = AnimalManager::Instance->GetAllUnlockedAnimalsData(false);
    std::ranges::reverse(animals);
    return animals;
}

AnimalDataHelper::Selection AnimalDataHelper::SelectAnimalData(bool useAllAnimalData,
                                                               int maxAllowedColorCount,
                                                               int maxAnimalCountToSelect) {
    const AnimalDataList animals = GetAllAnimalData(useAllAnimalData);
    const int maxCount = std::min(static_cast<int>(animals.size()), maxAnimalCountToSelect);
    const int maxColors =
        std::min(static_cast<int>(TileColorLogic::GetColors(animals).size()), maxAllowedColorCount);
    int minSingleColorKapCount = maxColors > 0 ? std::max(maxCount / maxColors, 1) : 1;

    TileColors colors = FindCandidateColors(animals, maxColors, minSingleColorKapCount);
    const int candidateColorCount = static_cast<int>(colors.size());
    Random::Shuffle(colors);
    if (candidateColorCount > maxColors) colors.resize(maxColors);

    AnimalDataList selected;
    const auto missing = [&] { return maxCount - static_cast<int>(selected.size()); };
    for (const Animal& animal : animals)
        if (animal->IsUniversal() && missing() > 0) selected.push_back(animal);
    if (!selected.empty() && candidateColorCount > 0)
        minSingleColorKapCount = missing() / candidateColorCount;

    for (const TileColorType color : colors)
        for (int i = 0; i < minSingleColorKapCount; ++i)
            if (const Animal animal = PickSingleColorAnimal(animals, selected, color))
                selected.push_back(animal);

    for (int round = missing(); round > 0; --round)
        for (auto color = colors.begin(); color != colors.end(); ++color)
            if (const Animal animal = PickFittingAnimal(animals, selected, *color, colors)) {
                selected.push_back(animal);
                std::rotate(color, color + 1, colors.end());
                break;
            }
    return {std::move(selected), std::move(colors)};
}

void AnimalDataHelper::OrderAnimalData(const TilesController& tilesController,
                                       AnimalDataList& selectedAnimalData) {
    OrderAnimalData(tilesController.Model().Tiles(), selectedAnimalData);
}

void AnimalDataHelper::OrderAnimalData(std::span<TileModel* const> tiles,
                                       AnimalDataList& selectedAnimalData) {
    const Walk walk = WalkOverBoard(tiles, selectedAnimalData);
    TileModelList colorTiles;
    for (TileModel* tile : tiles)
        if (tile->Traits().kind == TileKind::Color) colorTiles.push_back(tile);

    AnimalDataList remaining = std::move(selectedAnimalData);
    AnimalDataList ordered;
    std::size_t position = 0;
    const std::size_t steps = std::min(remaining.size(), walk.stepKinds.size());
    for (std::size_t step = 0; step < steps; ++step) {
        auto next = remaining.end();
        if (walk.stepKinds[step]) {
            const TileModelList around = TileTargets::GetNearbyTiles(colorTiles, walk.stepCells[position]);
            next = FindForColor(remaining, walk.stepColors[position], around);
            ++position;
        } else {
            next = FindForMostCommonColor(remaining);
        }
        if (next == remaining.end()) continue;
        ordered.push_back(*next);
        remaining.erase(next);
    }
    ordered.insert(ordered.end(), remaining.begin(), remaining.end());
    selectedAnimalData = std::move(ordered);
}

}
