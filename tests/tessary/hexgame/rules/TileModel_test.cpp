#include <gtest/gtest.h>

#include "tessary/hexgame/rules/PlainBoard.h"

namespace Tessary::HexGame::Tiles {

using enum Tessary::TileColorType;
using enum TileBlockType;

class TileRules : public testing::Test {
protected:
    PlainBoard board;
};

TEST_F(TileRules, ReservedHitDoomsATileBeforeItArrives) {
    PlainTile& tile = board.LayColor({0, 0, 0}, Red);
    EXPECT_TRUE(tile.CanBeTargeted(Red));
    EXPECT_FALSE(tile.CanBeTargeted(Blue));

    tile.Target(true);
    EXPECT_FALSE(tile.CanBeTargeted(Red));
    EXPECT_TRUE(tile.WillBeDestroyed());
    EXPECT_TRUE(board.model.WillAllTilesBeDestroyed());

    board.Hit(tile);
    EXPECT_TRUE(tile.WillBeDestroyed());
    EXPECT_FALSE(tile.CanBeTargetedByAny());
}

TEST_F(TileRules, HitsBeyondABlockPassToTheTileBelow) {
    PlainTile& tile = board.LayColor({0, 0, 0}, Red, IceBlock);
    EXPECT_TRUE(tile.CanBeTargeted(Blue));
    tile.Target(true);
    EXPECT_FALSE(tile.CanBeTargeted(Blue));
    EXPECT_TRUE(tile.CanBeTargeted(Red));
    tile.Target(true);
    EXPECT_FALSE(tile.CanBeTargeted(Red));

    board.HitAtOnce(tile);
    EXPECT_FALSE(tile.HasBlock());
    EXPECT_EQ(tile.CurrentLifeCount(), 1);
    // The second hit is still on its way: no third one may follow it.
    EXPECT_FALSE(tile.CanBeTargeted(Red));
    EXPECT_TRUE(tile.WillBeDestroyed());

    board.HitAtOnce(tile);
    EXPECT_TRUE(board.At({0, 0, 0})->IsEmpty());
    EXPECT_FALSE(tile.IsTargeted());
}

TEST_F(TileRules, ABlockLiesOnlyWhereItsKindBelongsAndNothingIsOnItsWay) {
    PlainTile& color = board.LayColor({0, 0, 0}, Red);
    PlainTile& empty = board.LayEmpty({1, 0, 0});
    PlainTile& sticky = board.Lay({.cell = {2, 0, 0}, .traits = {.kind = TileKind::Sticky, .lives = 1}});
    PlainTile& spawner = board.Lay({.cell = {3, 0, 0}, .traits = {.kind = TileKind::Spawner, .lives = 1}});
    EXPECT_TRUE(color.CanBeBlocked(IceBlock) && color.CanBeBlocked(UnknownBlock));
    EXPECT_TRUE(empty.CanBeBlocked(IceBlock));
    EXPECT_FALSE(empty.CanBeBlocked(UnknownBlock));
    EXPECT_FALSE(sticky.CanBeBlocked(IceBlock));
    EXPECT_FALSE(spawner.CanBeBlocked(IceBlock));

    color.Target(true);
    EXPECT_FALSE(color.CanBeBlocked(IceBlock));
}

TEST_F(TileRules, AStickyLayerTakesOneHitOfAnyColour) {
    PlainTile& tile = board.Lay({.traits = {.kind = TileKind::Sticky, .lives = 1}});
    EXPECT_TRUE(tile.CanBeTargeted(Green));
    tile.Target(true);
    EXPECT_FALSE(tile.CanBeTargetedByAny());
    board.HitAtOnce(tile);
    EXPECT_FALSE(tile.CanBeTargetedByAny());
    EXPECT_EQ(board.At({0, 0, 0}), &tile);
}

TEST_F(TileRules, EnemiesAttackWhatNothingElseIsAboutToChange) {
    constexpr auto Apple = TileEnemyType::BitterApple;
    constexpr auto Alien = TileEnemyType::AnnoyingAlien;
    PlainTile& color = board.LayColor({0, 0, 0}, Red);
    PlainTile& iced = board.LayColor({1, 0, 0}, Red, IceBlock);
    PlainTile& empty = board.LayEmpty({2, 0, 0});
    EXPECT_TRUE(color.CanBeTargeted(Alien));
    EXPECT_FALSE(color.CanBeTargeted(Apple));
    EXPECT_FALSE(iced.CanBeTargeted(Alien));
    EXPECT_TRUE(empty.CanBeTargeted(Apple));

    color.Target(true);
    EXPECT_FALSE(color.CanBeTargeted(Alien));
    empty.hasAnimal = true;
    EXPECT_FALSE(empty.CanBeTargeted(Apple));
}

TEST_F(TileRules, AnAnimalStandsOnlyOnAnOpenFreeCell) {
    PlainTile& tile = board.LayEmpty({0, 0, 0});
    EXPECT_TRUE(tile.CanPlaceAnimal());
    board.model.SetAsReserved(tile);
    EXPECT_FALSE(tile.CanPlaceAnimal());
    board.model.RemoveReservedTile(tile);
    tile.isEnemyTargetShown = true;
    EXPECT_FALSE(tile.CanPlaceAnimal());
    tile.isEnemyTargetShown = false;
    tile.PutBlock(IceBlock, 1);
    EXPECT_FALSE(tile.CanPlaceAnimal());
}

TEST_F(TileRules, OnlyFreeCellsAndDoomedColoursCompleteALevel) {
    board.LayEmpty({0, 0, 0});
    board.Lay({.cell = {1, 0, 0}, .traits = {.kind = TileKind::Enemy, .lives = 3}});
    EXPECT_TRUE(board.model.WillAllTilesBeDestroyed());
    PlainTile& spawner = board.Lay({.cell = {2, 0, 0}, .traits = {.kind = TileKind::Spawner, .lives = 1}});
    spawner.Target(true);
    EXPECT_FALSE(board.model.WillAllTilesBeDestroyed());

    EXPECT_FALSE(board.model.IsAllPuzzleTilesRevealed({}));
    EXPECT_TRUE(board.model.IsAllPuzzleTilesRevealed(std::vector<ivec3>{{0, 0, 0}, {2, 0, 0}}));
    EXPECT_FALSE(board.model.IsAllPuzzleTilesRevealed(std::vector<ivec3>{{0, 0, 0}, {1, 0, 0}}));
}

}
