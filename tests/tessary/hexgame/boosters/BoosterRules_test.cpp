#include <gmock/gmock.h>

#include "tessary/hexgame/board/special/BoardStage.h"
#include "tessary/hexgame/boosters/BoosterBase.h"
#include "tessary/hexgame/rules/grid/HexCellsLogic.h"
#include "tessary/shared/progress/HexGameData.h"
#include "tessary/shared/world/BoosterData.h"

namespace Tessary::HexGame {

using Tiles::TileBase;

class BoosterRules : public Tiles::BoardStage {
protected:
    template <class T>
    T& Add() {
        T& rule = root.Add<T>();
        rule.SetReferences(*board);
        return rule;
    }
    static std::vector<std::pair<int, int>> Cells(const Tiles::TileList<TileBase>& tiles) {
        std::vector<std::pair<int, int>> cells;
        for (const auto& tile : tiles) cells.emplace_back(tile->Cell().x, tile->Cell().y);
        return cells;
    }
    TileBase& LayEmpty(int x, int y) { return board->CreateEmptyTile({x, y, 0}); }
};

using testing::ElementsAre;
using testing::IsEmpty;
using testing::Pair;
using testing::SizeIs;
using testing::UnorderedElementsAre;

TEST_F(BoosterRules, AnAreaIsOfOneColour) {
    auto& rule = Add<ConnectedTilesBooster>();
    TileBase& first = LayBlue(0, 0);
    LayBlue(1, 0);
    LayBlue(1, 1);
    LayBlue(-2, 0);
    board->CreateColorTile(TileColorType::Pink, {0, 1, 0});
    ASSERT_TRUE(rule.TrySelectTile(first));
    EXPECT_THAT(Cells(rule.GetTargetTiles(first)), UnorderedElementsAre(Pair(0, 0), Pair(1, 0), Pair(1, 1)));
    EXPECT_THAT(rule.GetColorTypes(), ElementsAre(TileColorType::Blue));

    EXPECT_FALSE(rule.TrySelectTile(LayEmpty(0, -1)));
    first.Target(true);
    EXPECT_FALSE(rule.TrySelectTile(first)) << "another move will take it";
}

TEST_F(BoosterRules, APatternDependsOnTheRow) {
    auto& bar = engine::Templates::Load("hexgame/boosters/bar");
    auto& rule = *bar.FindInChildren<CustomTileSelectionBooster>(true);
    rule.SetReferences(*board);
    for (const int row : {0, 1}) {
        board->Clear();
        RunFrames(1);
        for (int y = row - 1; y <= row + 1; ++y)
            for (int x = -2; x <= 2; ++x) LayBlue(x, y);
        TileBase& centre = At<TileBase>(0, row);
        const auto targets = rule.GetTargetTiles(centre);
        EXPECT_THAT(targets, SizeIs(7)) << "the cell and its neighbours";
        for (const auto& tile : targets)
            EXPECT_TRUE(tile == &centre || Tiles::HexCellsLogic::IsNearbyCell(centre.Cell(), tile->Cell()));
    }
}

TEST_F(BoosterRules, RandomTilesAreFiveAtMostWithTheChosenOneFirst) {
    auto& rule = Add<RandomTilesBooster>();
    TileBase& first = LayBlue(0, 0);
    LayBlue(1, 0);
    TileBase& empty = LayEmpty(2, 0);
    EXPECT_THAT(rule.GetTargetTiles(first), SizeIs(2));
    for (int x = -2; x <= 2; ++x) LayBlue(x, 1);
    EXPECT_THAT(rule.GetTargetTiles(first), SizeIs(5));
    EXPECT_EQ(rule.GetTargetTiles(first).front(), &first);
    EXPECT_THAT(rule.GetTargetTiles(empty), SizeIs(5));
}

TEST_F(BoosterRules, ARowOfFreeCellsHasNothingToHit) {
    auto& rule = Add<TileRowBooster>();
    TileBase& empty = LayEmpty(0, 0);
    LayBlue(0, 1);
    EXPECT_THAT(rule.GetTargetTiles(empty), IsEmpty());
    LayBlue(2, 0);
    LayBlue(-1, 0);
    EXPECT_THAT(Cells(rule.GetTargetTiles(empty)), UnorderedElementsAre(Pair(-1, 0), Pair(2, 0)));
}

TEST_F(BoosterRules, KindsAreCountedAndUnlockedByLevel) {
    const auto all = Asset<AllBoostersData>::Load("hexgame/boosters/all");
    const int first = all->GetBoosterData(BoosterType::MagicWand)->LevelNumberToUnlockFrom();
    EXPECT_FALSE(all->TryGetRandomUnlockedBooster());
    EXPECT_FALSE(all->TryGetUnlockedBooster(BoosterType::MagicWand));
    Shared::HexGameData::SetCurrentLevelNumber(first);
    EXPECT_THAT(all->GetUnlockedBoostersData(), SizeIs(1));
    EXPECT_EQ(all->TryGetRandomUnlockedBooster()->BoosterType(), BoosterType::MagicWand);
    EXPECT_FALSE(all->TryGetUnlockedBooster(BoosterType::Fish));

    EXPECT_EQ(AllBoostersData::GetBoosterCount(BoosterType::Fish), 0);
    AllBoostersData::AddBooster(BoosterType::Fish, 3);
    AllBoostersData::AddBooster(BoosterType::Fish, 2);
    EXPECT_EQ(Quillory::SavedData::GetInt("BoosterCount_Fish", -1), 5);
    all->GetBoosterData(BoosterType::Fish)->SaveCount(0);
    EXPECT_EQ(Quillory::SavedData::GetInt("BoosterCount_Fish", -1), 0);
}

}
