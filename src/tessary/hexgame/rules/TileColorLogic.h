#pragma once
#include <optional>
#include <span>
#include <utility>
#include <vector>

#include "engine/authored/Asset.h"
#include "tessary/shared/world/TileColorType.h"

namespace Tessary::Collection {
class AnimalData;
}

namespace Tessary::HexGame::Tiles {

using AnimalDataList = std::vector<engine::Asset<Collection::AnimalData>>;

/// How often each colour occurs, in the order in which the colours were first met.
class ColorCount {
public:
    /// Added as 0 when it is new.
    int& operator[](TileColorType color);
    /// 0 for one that is not there.
    int Of(TileColorType color) const;
    bool Contains(TileColorType color) const;
    int Sum() const;
    std::size_t Size() const { return counts.size(); }
    auto begin() const { return counts.begin(); }
    auto end() const { return counts.end(); }
    bool operator==(const ColorCount&) const = default;

private:
    std::vector<std::pair<TileColorType, int>> counts;
};

/// Arithmetic with the colours of tiles and animals.
namespace TileColorLogic {

/// All seven.
TileColors GetColors();
/// Those of the animals, each once, in the order in which they are met.
TileColors GetColors(const AnimalDataList& allAnimalData);

/// How many animals hit each colour. Only the allowed colours count, if any are given.
ColorCount GetColorCount(const AnimalDataList& allAnimalData, const TileColors* allowedColors = nullptr);
/// Animals with more than two colours.
int GetUniversalColorCount(const AnimalDataList& allAnimalData);
ColorCount GetColorCount(std::span<const TileColorType> tileColorTypes);

/// The colour with the highest count, the first of equals; nothing when none is above 0.
std::optional<TileColorType> TryGetMaxColor(const ColorCount& colorCount);

/// As many colours as there are tiles, shared out by the counts.
TileColors GetColorTilesByWeight(int totalTileCount, const ColorCount& colorTypeCount);
TileColors GetColorTilesByWeight(int totalTileCount, const TileColors& colorTypes,
                                 const AnimalDataList& selectedAnimalData);

/// In the order of this player's reward chests.
TileColors GetSortedColorsBasedOnRewardManager(const TileColors& selectedColorTypes);

/// As long as each other, and every colour of the first occurs in the second.
bool IsColorsMatch(std::span<const TileColorType> colors, std::span<const TileColorType> otherColors);

}

}
