#include <gtest/gtest.h>

#include <algorithm>

#include "engine/time/Random.h"
#include "tessary/hexgame/rules/levels/LevelData.h"
#include "tessary/hexgame/rules/PlainBoard.h"

namespace Tessary::HexGame::Tiles {

using enum Tessary::TileColorType;

namespace {

int CountOf(const BoardPlan& plan, TileColorType color) {
    return static_cast<int>(std::ranges::count_if(plan.Tiles(), [&](const PlannedTile& tile) {
        return tile.traits.kind == TileKind::Color && tile.traits.color == color;
    }));
}

const std::vector<ivec3> Around{{1, 0, 0}, {-1, 0, 0}, {0, 1, 0}, {-1, 1, 0}, {0, -1, 0}, {-1, -1, 0}};

}

TEST(TileColorLogic, ColoursAreSharedOutByTheAnimalsThatHitThem) {
    const AnimalDataList animals = MakeAnimals({{Red}, {Red, Blue}, {Green, Blue, Yellow}});
    const ColorCount counts = TileColorLogic::GetColorCount(animals);
    EXPECT_EQ(TileColorLogic::GetColors(animals), (TileColors{Red, Blue, Green, Yellow}));
    EXPECT_EQ(counts.Of(Red), 2);
    EXPECT_EQ(counts.Of(Yellow), 1);
    EXPECT_EQ(TileColorLogic::GetUniversalColorCount(animals), 1);
    EXPECT_EQ(TileColorLogic::TryGetMaxColor(counts), Red);

    ColorCount two;
    two[Red] = 2;
    two[Blue] = 1;
    EXPECT_EQ(TileColorLogic::GetColorTilesByWeight(6, two), (TileColors{Red, Red, Red, Red, Blue, Blue}));
    EXPECT_TRUE(TileColorLogic::GetColorTilesByWeight(0, two).empty());
    two[Red] = two[Blue] = 0;
    EXPECT_EQ(TileColorLogic::TryGetMaxColor(two), std::nullopt);
}

TEST(TileColorLogic, ListsMatchWhenTheSecondHoldsAllOfTheFirst) {
    const auto match = [](TileColors a, TileColors b) { return TileColorLogic::IsColorsMatch(a, b); };
    EXPECT_TRUE(match({Red, Blue}, {Blue, Red}));
    EXPECT_TRUE(match({Red, Red}, {Red, Blue}));
    EXPECT_FALSE(match({Red, Blue}, {Red, Red}));
    EXPECT_FALSE(match({Red}, {Red, Red}));
}

TEST(BoardPlan, TwoColoursShareTheSurroundingsOfOneFreeCell) {
    for (int seed = 0; seed < 20; ++seed) {
        engine::Random::Seed(seed);
        BoardPlan plan({Red, Blue}, MakeAnimals({{Red}, {Blue}}), {});
        std::vector<ivec3> emptyCells{{0, 0, 0}};
        std::vector<ivec3> occupiedCells = Around;
        EXPECT_EQ(plan.LoadCellsByColor(emptyCells, occupiedCells), 2);
        EXPECT_EQ(CountOf(plan, Red), 3);
        EXPECT_EQ(CountOf(plan, Blue), 3);
        EXPECT_EQ(plan.Tiles().front().traits.color, Red);
        EXPECT_TRUE(occupiedCells.empty());
    }
}

TEST(BoardPlan, WithoutAFreeCellNothingIsGrouped) {
    BoardPlan plan({Red}, MakeAnimals({{Red}}), {});
    std::vector<ivec3> none;
    std::vector<ivec3> cells = Around;
    EXPECT_EQ(plan.LoadCellsByColor(none, cells), 0);
    EXPECT_EQ(cells.size(), 6u);
    EXPECT_EQ(plan.LoadCellsByColor(cells, none), 0);
}

TEST(BoardPlan, EveryCellOfALevelGetsWhatItAsksFor) {
    LevelData level;
    level.emptyCells = {{0, 0, 0}};
    level.occupiedCells = {{1, 0, 0}, {-1, 0, 0}};
    // The player has two colours; the third place begins again with the first.
    level.colorCells = {{{0, 1, 0}, 0}, {{-1, 1, 0}, 1}, {{0, -1, 0}, 2}};
    level.enemyCells = {{{-1, -1, 0}, TileEnemyType::BitterApple}};
    level.customCells = {{{2, 0, 0}, CustomCellTileType::SpawnerTile}};
    level.blockedCells = {{{1, 0, 0}, TileBlockType::IceBlock}, {{2, 0, 0}, TileBlockType::IceBlock}};

    TileCatalogue room;
    room.enemyTiles = {{.kind = TileKind::Enemy, .lives = 3, .enemy = TileEnemyType::BitterApple}};
    room.blocks = {TileBlockType::IceBlock};
    BoardPlan plan({Red, Blue}, MakeAnimals({{Red}, {Blue}}), room);
    plan.Fill(level);

    const PlainBoard board(plan);
    EXPECT_EQ(board.model.Tiles().size(), 8u);
    EXPECT_EQ(plan.HiddenCells().size(), 7u);
    EXPECT_TRUE(board.At({0, 0, 0})->IsEmpty());
    EXPECT_TRUE(board.At({0, 1, 0})->IsColor(Blue));
    EXPECT_TRUE(board.At({-1, 1, 0})->IsColor(Red));
    EXPECT_TRUE(board.At({0, -1, 0})->IsColor(Blue));
    EXPECT_EQ(board.At({-1, -1, 0})->CurrentLifeCount(), 3);
    EXPECT_EQ(board.At({1, 0, 0})->BlockType(), TileBlockType::IceBlock);
    EXPECT_FALSE(board.At({2, 0, 0})->HasBlock());
}

}
