#include "tessary/hexgame/rules/TileColorLogic.h"

#include <algorithm>

#include "engine/maths/Maths.h"
#include "engine/time/Random.h"
#include "tessary/collection/AnimalData.h"
#include "tessary/collection/rewards/RewardManager.h"

namespace Tessary::HexGame::Tiles {

int& ColorCount::operator[](TileColorType color) {
    for (auto& [counted, count] : counts)
        if (counted == color) return count;
    return counts.emplace_back(color, 0).second;
}

int ColorCount::Of(TileColorType color) const {
    for (const auto& [counted, count] : counts)
        if (counted == color) return count;
    return 0;
}

bool ColorCount::Contains(TileColorType color) const {
    return std::ranges::any_of(counts, [&](const auto& entry) { return entry.first == color; });
}

int ColorCount::Sum() const {
    int sum = 0;
    for (const auto& [color, count] : counts) sum += count;
    return sum;
}

namespace TileColorLogic {

TileColors GetColors() {
    using enum TileColorType;
    return {Blue, Green, Orange, Pink, Purple, Red, Yellow};
}

TileColors GetColors(const AnimalDataList& allAnimalData) {
    TileColors colors;
    for (const auto& [color, count] : GetColorCount(allAnimalData)) colors.push_back(color);
    return colors;
}

ColorCount GetColorCount(const AnimalDataList& allAnimalData, const TileColors* allowedColors) {
    ColorCount counts;
    for (const auto& animal : allAnimalData)
        for (const TileColorType color : animal->ColorTypes)
            if (!allowedColors || std::ranges::count(*allowedColors, color) > 0) ++counts[color];
    return counts;
}

int GetUniversalColorCount(const AnimalDataList& allAnimalData) {
    return static_cast<int>(std::ranges::count_if(
        allAnimalData, [](const auto& animal) { return animal->ColorTypes.size() > 2; }));
}

ColorCount GetColorCount(std::span<const TileColorType> tileColorTypes) {
    ColorCount counts;
    for (const TileColorType color : tileColorTypes) ++counts[color];
    return counts;
}

std::optional<TileColorType> TryGetMaxColor(const ColorCount& colorCount) {
    std::optional<TileColorType> maxColor;
    int max = 0;
    for (const auto& [color, count] : colorCount) {
        if (count <= max) continue;
        max = count;
        maxColor = color;
    }
    return maxColor;
}

TileColors GetColorTilesByWeight(int totalTileCount, const ColorCount& colorTypeCount) {
    if (colorTypeCount.Size() == 0) return {};

    const auto total = static_cast<std::size_t>(totalTileCount);
    const auto sum = static_cast<float>(colorTypeCount.Sum());
    TileColors colors;
    TileColors known;
    for (const auto& [color, count] : colorTypeCount) {
        known.push_back(color);
        const int share =
            engine::RoundToEven(static_cast<float>(count) / sum * static_cast<float>(totalTileCount));
        for (int i = 0; i < share && colors.size() < total; ++i) colors.push_back(color);
    }
    while (colors.size() < total) colors.push_back(engine::Random::Pick(known));
    return colors;
}

TileColors GetColorTilesByWeight(int totalTileCount, const TileColors& colorTypes,
                                 const AnimalDataList& selectedAnimalData) {
    return GetColorTilesByWeight(totalTileCount, GetColorCount(selectedAnimalData, &colorTypes));
}

TileColors GetSortedColorsBasedOnRewardManager(const TileColors& selectedColorTypes) {
    const auto rewards = Collection::RewardManager::Instance;
    TileColors colors = rewards ? rewards->GetOrderedTileColorTypes() : GetColors();
    std::erase_if(colors,
                  [&](TileColorType color) { return std::ranges::count(selectedColorTypes, color) == 0; });
    return colors;
}

bool IsColorsMatch(std::span<const TileColorType> colors, std::span<const TileColorType> otherColors) {
    return colors.size() == otherColors.size() && std::ranges::all_of(colors, [&](TileColorType color) {
               return std::ranges::count(otherColors, color) > 0;
           });
}

}

}
