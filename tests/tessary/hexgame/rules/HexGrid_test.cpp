#include <gtest/gtest.h>

#include "tessary/effects/cells/SortingOrderHelper.h"
#include "tessary/hexgame/rules/grid/HexCellsLogic.h"

namespace Tessary::HexGame::Tiles {

using enum HexTileNeighborCellType;

TEST(HexGrid, NeighboursDependOnTheRowOfTheCell) {
    const struct {
        ivec3 cell, other;
        HexTileNeighborCellType type;
    } cases[] = {
        {{0, 0, 0}, {-1, 0, 0}, Left},        {{0, 0, 0}, {1, 0, 0}, Right},
        {{0, 0, 0}, {-1, 1, 0}, TopLeft},     {{0, 0, 0}, {0, 1, 0}, TopRight},
        {{0, 0, 0}, {-1, -1, 0}, BottomLeft}, {{0, 0, 0}, {0, -1, 0}, BottomRight},
        {{0, 1, 0}, {0, 2, 0}, TopLeft},      {{0, 1, 0}, {1, 2, 0}, TopRight},
        {{0, 1, 0}, {0, 0, 0}, BottomLeft},   {{0, 1, 0}, {1, 0, 0}, BottomRight},
        {{0, -1, 0}, {0, 0, 0}, TopLeft},     {{0, -1, 0}, {1, 0, 0}, TopRight},
        {{0, 0, 0}, {1, 1, 0}, Undefined},    {{0, 1, 0}, {-1, 2, 0}, Undefined},
        {{0, 0, 0}, {0, 0, 0}, Undefined},    {{0, 0, 0}, {2, 0, 0}, Undefined},
        {{0, 0, 0}, {0, 2, 0}, Undefined},    {{0, 0, 0}, {0, 0, 1}, Undefined},
    };
    for (const auto& [cell, other, type] : cases)
        EXPECT_EQ(HexCellsLogic::TryGetNeighborCellType(cell, other), type)
            << cell.x << " " << cell.y << " to " << other.x << " " << other.y;
}

TEST(HexGrid, EveryNeighbourIsOneInReturn) {
    for (int i = 0; i < 7 * 7 * 7 * 7; ++i) {
        const ivec3 cell(i % 7 - 3, i / 7 % 7 - 3, 0);
        const ivec3 other(i / 49 % 7 - 3, i / 343 - 3, 0);
        EXPECT_EQ(HexCellsLogic::IsNearbyCell(cell, other), HexCellsLogic::IsNearbyCell(other, cell));
    }
}

TEST(HexGrid, RowsLieInBandsFromTheBackgroundToWhatPassesOverTheBoard) {
    using enum CellSortingOrderType;
    SortingOrderHelper::SetMinMaxRows(-2, 2);
    EXPECT_EQ(SortingOrderHelper::GetBackgroundOrder(), -80);
    EXPECT_EQ(SortingOrderHelper::GetBackgroundPositionOrder(), -60);
    EXPECT_EQ(SortingOrderHelper::GetOrder(2, Vfx), -30);
    EXPECT_EQ(SortingOrderHelper::GetOrder(0, BehindTile), -10);
    EXPECT_EQ(SortingOrderHelper::GetOrder(-2, PuzzleMask), 36);
    EXPECT_EQ(SortingOrderHelper::GetOrder(-2, Coin), 52);
    EXPECT_EQ(SortingOrderHelper::GetRequirementsOrder(), 60);
    EXPECT_EQ(SortingOrderHelper::GetUIOrder(), 80);
}

}
