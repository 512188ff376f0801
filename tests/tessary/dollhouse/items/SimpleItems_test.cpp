#include "engine/animation/Animator.h"
#include "engine/animation/SkeletonRenderer.h"
#include "tessary/dollhouse/items/bathroom/ToiletAnimatorController.h"
#include "tessary/dollhouse/items/beach/DollhouseSurfboard.h"
#include "tessary/dollhouse/items/ItemStage.h"
#include "tessary/dollhouse/items/kitchen/DollhouseToaster.h"
#include "tessary/dollhouse/items/props/ClickableBackgroundItemBase.h"
#include "tessary/dollhouse/items/seats/DollhouseSittingItem.h"
#include "tessary/dollhouse/items/space_room/DollhouseTreadmill.h"

namespace Tessary::Dollhouse {

class SimpleItems : public ItemStage {
protected:
    std::string AnimalPlays() const { return animal->SkeletonAnimation().Animations().Current(0)->Name(); }
};

TEST_F(SimpleItems, APauseHoldsBackTheEndOfAClip) {
    auto& toilet = TheOnly<ToiletAnimatorController>();
    int ends = 0;
    toilet.PlayClickAnimation({engine::Forever, [&] { ++ends; }});
    RunFor(0.5);
    toilet.Pause();
    RunFor(3);
    EXPECT_EQ(ends, 0);
    toilet.Resume();
    RunFor(0.4);
    EXPECT_EQ(ends, 0);
    RunFor(0.2);
    EXPECT_EQ(ends, 1);
}

TEST_F(SimpleItems, OnlyWhatPlaysLastCallsBack) {
    auto& toilet = TheOnly<ToiletAnimatorController>();
    int ends = 0;
    toilet.PlayClickAnimation({engine::Forever, [&] { ++ends; }});
    RunFor(0.5);
    toilet.PlayClickAnimation({engine::Forever, [&] { ends += 10; }});
    RunFor(3);
    EXPECT_EQ(ends, 10);
    toilet.PlayClickAnimation({engine::Forever, [&] { ++ends; }});
    toilet.PlayIdleAnimation();
    RunFor(3);
    EXPECT_EQ(ends, 10);
}

TEST_F(SimpleItems, ATreadmillThatDoesItsTrickIsTaken) {
    auto& treadmill = TheOnly<DollhouseTreadmill>();
    EXPECT_TRUE(treadmill.CanReserve(nullptr));
    Tap(treadmill);
    EXPECT_FALSE(treadmill.CanReserve(nullptr));
    RunFor(2);
    EXPECT_TRUE(treadmill.CanReserve(nullptr));
    // The next tap is a new trick, not the end of the last one.
    Tap(treadmill);
    EXPECT_FALSE(treadmill.CanReserve(nullptr));
    Use(treadmill);
    EXPECT_FALSE(treadmill.CanClick());
}

TEST_F(SimpleItems, ASurferJumpsWhenTheBoardIsTapped) {
    auto& board = TheOnly<DollhouseSurfboard>();
    Use(board);
    RunFor(0.5);
    const std::string surfing = AnimalPlays();
    ASSERT_TRUE(board.CanClick());
    Tap(board);
    EXPECT_EQ(AnimalPlays(), "SurfRight_03");
    EXPECT_NE(surfing, "SurfRight_03");
    RunFor(2.5);
    EXPECT_TRUE(IsUsing(board));
    EXPECT_NE(AnimalPlays(), "SurfRight_03");

    Tap(board);
    TakeAway();
    RunFor(1.5);
    EXPECT_FALSE(AnimalPlays().starts_with("SurfRight")) << "it surfs in the child's hand";
}

TEST_F(SimpleItems, WhatATapHasBegunDoesNotEndInTheMiddleOfAVisit) {
    auto& toaster = TheOnly<DollhouseToaster>();
    const auto& animator = toaster.Object().Get<engine::Animator>();
    Tap(toaster);
    EXPECT_EQ(animator.CurrentState(), "Tapped");
    Use(toaster);
    for (int i = 0; i < 100 && animator.CurrentState() != "TurnOn"; ++i) RunFor(0.02);
    ASSERT_EQ(animator.CurrentState(), "TurnOn");
    RunFor(1.5);
    EXPECT_EQ(animator.CurrentState(), "TurnOn");
}

TEST_F(SimpleItems, NobodyGetsUpWhileTheChildPlaysWithTheSeat) {
    auto& seat = TheOnly<DollhouseSittingItem>();
    auto& prop = seat.Object().Get<ClickableBackgroundItemBase>();
    Use(seat);
    for (int i = 0; i < 100; ++i) {
        Tap(seat);
        RunFor(0.3);
        ASSERT_TRUE(prop.IsClicked() && IsUsing(seat));
    }
    RunFor(1);
    EXPECT_FALSE(IsUsing(seat));
}

}
