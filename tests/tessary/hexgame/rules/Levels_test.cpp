#include <gtest/gtest.h>

#include <set>

#include "tessary/hexgame/rules/levels/AllLevelsData.h"

namespace Tessary::HexGame::Tiles {

TEST(Levels, ANumberBelongsToTheFirstRangeThatReachesIt) {
    AllLevelsData levels;
    EXPECT_EQ(levels.TryGetLevelRangeData(1), nullptr);
    for (const int last : {10, 20, 30}) levels.levelRangeDataList.push_back({.maxLevelNumber = last});
    const auto range = [&](int level) { return levels.TryGetLevelRangeData(level)->maxLevelNumber; };
    EXPECT_EQ(range(10), 10);
    EXPECT_EQ(range(11), 20);
    EXPECT_EQ(range(45), 30);
    EXPECT_FALSE(levels.TryGetGridLayoutData(5) || levels.TryGetRandomLevelData(5) ||
                 levels.TryGetLevelData(5));
}

TEST(Levels, ColoursAreCountedFromFixedCellsAndThoseThatCanTakeAny) {
    LevelData level;
    EXPECT_EQ(level.TryGetColorsCount(4), std::nullopt);
    level.colorCells = {{{0, 0, 0}, 0}, {{1, 0, 0}, 0}, {{2, 0, 0}, 2}};
    EXPECT_EQ(level.TryGetColorsCount(4), 2);
    level.occupiedCells.resize(3);
    EXPECT_EQ(level.TryGetColorsCount(4), 3);
}

TEST(Levels, NoCellOfAnAuthoredLevelIsUsedTwice) {
    const auto levels = Asset<AllLevelsData>::Load("hexgame/all-levels");
    for (const LevelRangeData& range : levels->levelRangeDataList) {
        for (const CustomLevelData& custom : range.customLevelDataList) {
            const LevelData& level = *custom.levelData;
            std::multiset<std::pair<int, int>> cells;
            const auto add = [&](ivec3 cell) { cells.emplace(cell.x, cell.y); };
            for (const ivec3 cell : level.emptyCells) add(cell);
            for (const ivec3 cell : level.occupiedCells) add(cell);
            for (const auto& each : level.colorCells) add(each.cell);
            for (const auto& each : level.enemyCells) add(each.cell);
            for (const auto& each : level.customCells) add(each.cell);
            EXPECT_EQ(std::set(cells.begin(), cells.end()).size(), cells.size())
                << "level " << custom.levelNumber;
            for (const auto& each : level.blockedCells)
                EXPECT_EQ(cells.count({each.cell.x, each.cell.y}), 1u);
            EXPECT_FALSE(level.emptyCells.empty()) << "level " << custom.levelNumber;
        }
    }
}

}
