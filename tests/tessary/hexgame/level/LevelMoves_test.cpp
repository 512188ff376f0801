#include "tessary/hexgame/level/LevelMoves.h"

#include <gtest/gtest.h>

namespace Tessary::HexGame {

TEST(LevelMoves, WhatFollowsAMoveFollowsOnlyTheLastOneUnderWay) {
    LevelMoves moves;
    moves.BeginLevel();
    const auto first = moves.BeginMove();
    const auto second = moves.BeginMove();
    EXPECT_FALSE(moves.EndMove(second));
    EXPECT_TRUE(moves.EndMove(first));
    EXPECT_TRUE(moves.EndMove(moves.BeginMove()));
}

TEST(LevelMoves, NothingFollowsOnceALevelIsOver) {
    LevelMoves moves;
    EXPECT_TRUE(moves.IsLevelOver()) << "none has begun";
    moves.BeginLevel();
    const auto move = moves.BeginMove();
    EXPECT_TRUE(moves.IsGoing(move));
    EXPECT_TRUE(moves.EndLevel());
    EXPECT_FALSE(moves.EndLevel()) << "it ends once";
    EXPECT_FALSE(moves.IsGoing(move));
    EXPECT_FALSE(moves.EndMove(move));
    EXPECT_FALSE(moves.BeginRefill());
}

TEST(LevelMoves, AMoveOfAnEarlierLevelDoesNotCountInTheNext) {
    LevelMoves moves;
    moves.BeginLevel();
    const auto old = moves.BeginMove();
    moves.BeginLevel();
    const auto move = moves.BeginMove();
    EXPECT_FALSE(moves.IsCurrent(old));
    EXPECT_FALSE(moves.EndMove(old));
    EXPECT_TRUE(moves.EndMove(move));
}

TEST(LevelMoves, OneRefillIsPendingAtATime) {
    LevelMoves moves;
    moves.BeginLevel();
    EXPECT_TRUE(moves.BeginRefill());
    EXPECT_FALSE(moves.BeginRefill());
    moves.EndRefill();
    EXPECT_TRUE(moves.BeginRefill());
    moves.BeginLevel();
    EXPECT_TRUE(moves.BeginRefill()) << "the one before belonged to another level";
}

}
