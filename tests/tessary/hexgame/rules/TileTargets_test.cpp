#include <gtest/gtest.h>

#include "tessary/hexgame/rules/PlainBoard.h"

namespace Tessary::HexGame::Tiles {

using enum Tessary::TileColorType;
using enum TileBlockType;

class Targets : public testing::Test {
protected:
    static std::vector<int> ColumnsOf(const TileModelList& tiles) {
        std::vector<int> columns;
        for (const TileModel* tile : tiles) columns.push_back(tile->Cell().x);
        return columns;
    }

    PlainBoard board;
};

TEST_F(Targets, AConnectedAreaPassesOverIceOnItsOwnColourAndStopsAtTheRest) {
    PlainTile& start = board.LayColor({0, 0, 0}, Red);
    board.LayColor({1, 0, 0}, Red, IceBlock);
    board.LayColor({2, 0, 0}, Red);
    board.LayColor({3, 0, 0}, Blue, IceBlock);
    board.LayColor({4, 0, 0}, Red);
    EXPECT_EQ(ColumnsOf(TileTargets::GetConnectedTargetTiles(board.model.Tiles(), start, Red)),
              (std::vector{0, 1, 2}));

    PlainTile& hidden = board.LayColor({5, 0, 0}, Red, UnknownBlock);
    EXPECT_EQ(ColumnsOf(TileTargets::GetConnectedTargetTiles(board.model.Tiles(), hidden, Red)),
              (std::vector{5}));
}

TEST_F(Targets, TheBestCellHitsMostAndTheFirstWinsATie) {
    board.LayColor({0, 0, 0}, Red);
    PlainTile& one = board.LayEmpty({1, 0, 0});
    board.LayColor({2, 0, 0}, Blue);
    PlainTile& other = board.LayEmpty({3, 0, 0});
    const TileModelList cells{&other, &one};
    const auto best = [&](std::vector<TileColorType> colors) {
        return TileTargets::GetBestEmptyTile(board.model.Tiles(), cells, colors).emptyTile;
    };
    EXPECT_EQ(best({Blue}), &other);
    EXPECT_EQ(best({Red, Blue}), &one);
    EXPECT_EQ(best({Green}), nullptr);
}

TEST_F(Targets, ARowBeginsWithTheNearestTile) {
    for (const int column : {-2, -1, 2}) board.LayColor({column, 0, 0}, Red);
    board.LayEmpty({0, 0, 0});
    const auto row = [&](int column) {
        return ColumnsOf(TileTargets::GetTargetTilesInARow(board.model.Tiles(), {column, 0, 0}));
    };
    EXPECT_EQ(row(2), (std::vector{2, -2, -1}));
    EXPECT_EQ(row(0), (std::vector{-1, -2, 2}));
}

TEST_F(Targets, AnEnemyNeedsTwoFreeCellsAndPrefersOneFurtherAway) {
    constexpr auto Apple = TileEnemyType::BitterApple;
    board.LayEmpty({1, 0, 0});
    EXPECT_EQ(TileTargets::TryGetRandomEmptyTile(board.model.Tiles(), {0, 0, 0}, Apple), nullptr);
    PlainTile& away = board.LayEmpty({3, 0, 0});
    for (int i = 0; i < 20; ++i)
        EXPECT_EQ(TileTargets::TryGetRandomEmptyTile(board.model.Tiles(), {0, 0, 0}, Apple), &away);
}

TEST_F(Targets, RandomOnesBeginWithTheSelectedTile) {
    PlainTile& selected = board.LayColor({0, 0, 0}, Red);
    for (int column = 1; column < 9; ++column) board.LayColor({column, 0, 0}, Blue);
    const auto targets = TileTargets::GetRandomTargetTiles(board.model.Tiles(), &selected, 4);
    EXPECT_EQ(targets.size(), 5u);
    EXPECT_EQ(targets.front(), &selected);
    EXPECT_EQ(TileTargets::GetRandomTargetTiles(board.model.Tiles(), nullptr, 5).size(), 5u);
}

}
