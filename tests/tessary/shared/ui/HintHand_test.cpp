#include "tessary/shared/ui/hints/HintHand.h"
#include "engine/animation/SkeletonGraphic.h"
#include "engine/drawing/Camera.h"
#include "tessary/shared/ui/hints/HintHandDragLine.h"
#include "tessary/shared/ui/UiKit.h"

namespace Tessary::Shared::UI {

using State = HintState;

namespace {
class Carried : public HintHandDragItem {
public:
    void Show(float) override { isShown = true; }
    void Hide(float) override { isShown = false; }
    bool isShown = false;
};
}

class HintHands : public UiKit {
protected:
    HintHands() { ShowTap(1, HintDelayAction::Freeze), hand.Hide(true); }

    void ShowTap(int count, HintDelayAction after) {
        hand.InitTapHint({left}, {count, after, 2});
        hand.Appear(true, false);
    }
    vec2 Place() const { return vec2(hand.Object().Child("Hand")->Position()); }
    float Size() const { return hand.Object().Child("Hand/Pivot")->LocalScale().x; }
    bool IsSeen() const { return hand.Object().Child("Hand/Pivot")->IsActive() && Size() > 0; }

    SceneObject& left = Box("Left", page, {-200, 0}, {100, 100});
    SceneObject& right = Box("Right", page, {200, 0}, {100, 100});
    HintHand& hand = engine::Instantiate(engine::Templates::Load("ui/hint-hand")).Get<HintHand>();
};

TEST_F(HintHands, WhatFollowsATapIsATable) {
    ASSERT_NEAR(hand.TapDuration(), 0.9f, 1e-4);
    struct Moment {
        double time;
        State state;
    };
    const struct {
        HintDelayAction after;
        std::vector<Moment> moments;
    } rows[] = {
        {HintDelayAction::Freeze, {{0.1, State::Action}, {1, State::Idling}, {9, State::Idling}}},
        {HintDelayAction::HideAndDelay,
         {{0.8, State::Action},
          {1, State::HideAndDelayBeforeContinuingAction},
          {3.05, State::HideAndDelayBeforeContinuingAction},
          {3.3, State::Action}}},
        {HintDelayAction::FreezeAndDelay,
         {{1, State::IdleAndDelayBeforeContinuingAction},
          {2.8, State::IdleAndDelayBeforeContinuingAction},
          {3, State::Action},
          {4, State::IdleAndDelayBeforeContinuingAction}}},
        {HintDelayAction::FreezeAndHide,
         {{1, State::IdleAndDelayBeforeHiding},
          {2, State::Disappearing},
          {2.3, State::Hidden},
          {9, State::Hidden}}},
        {HintDelayAction::FreezeAndHideAndDelay,
         {{1, State::IdleAndDelayBeforeHidingAndContinuingAction},
          {2, State::HideAndDelayBeforeContinuingAction},
          {4, State::HideAndDelayBeforeContinuingAction},
          {4.3, State::Action}}},
    };
    for (const auto& row : rows) {
        SCOPED_TRACE(engine::NameOf(row.after));
        ShowTap(1, row.after);
        double now = 0;
        for (const Moment& moment : row.moments) {
            RunFor(moment.time - now);
            now = moment.time;
            EXPECT_EQ(engine::NameOf(hand.State()), engine::NameOf(moment.state)) << "after " << now;
        }
        hand.Hide(true);
        EXPECT_FALSE(IsSeen());
    }
}

TEST_F(HintHands, GrowsFirstWhenItAppearsWithoutAnAction) {
    hand.InitTapHint({left}, {.tapCount = 1});
    hand.Appear(false, false);
    RunFor(0.2);
    EXPECT_EQ(hand.State(), State::Appearing);
    RunFor(0.1);
    EXPECT_EQ(hand.State(), State::Action);
    EXPECT_EQ(Size(), 1);
}

TEST_F(HintHands, TapsAsOftenAsItIsAsked) {
    int taps = 0;
    hand.Object().FindInChildren<engine::SkeletonGraphic>(true)->Animations().OnEvent.Add(
        engine::Forever,
        [&](engine::TrackEntry&, const std::string& name) { taps += name == HintHand::TAP_EVENT; });
    ShowTap(3, HintDelayAction::FreezeAndDelay);
    RunFor(2.8);
    EXPECT_EQ(taps, 3);
    RunFor(1.9);
    EXPECT_EQ(taps, 3);
    RunFor(0.7);
    EXPECT_EQ(taps, 4);
}

TEST_F(HintHands, DragsAndBrushesAndRepeatsWithItsLineLeftThere) {
    int arrivals = 0;
    auto& item = SceneObject::Create("Item", &page).Add<Carried>();
    hand.InitDragHint({left}, {right}, {},
                      {.onDragged = {engine::Forever, [&] { ++arrivals; }}, .item = item});
    hand.Appear(true, false);
    RunFor(0.45);
    EXPECT_EQ(Place(), CentreOf(left));
    EXPECT_TRUE(item.isShown);
    RunFor(0.3);
    EXPECT_NEAR(Place().x, 640, 10);
    EXPECT_EQ(vec2(item.Object().Position()), Place());
    RunFor(0.3);
    EXPECT_EQ(Place(), CentreOf(right));
    EXPECT_EQ(hand.AnimationName(), "brush");
    RunFor(1.9);
    EXPECT_EQ(arrivals, 1);

    RunFor(0.15);
    EXPECT_EQ(hand.State(), State::DisappearingBeforeContinuingAction);
    EXPECT_FALSE(item.isShown);
    EXPECT_EQ(hand.Object().FindInChildren<engine::LineRenderer>()->points.size(), 3u);
    RunFor(0.3);
    EXPECT_EQ(hand.State(), State::Action);
    EXPECT_EQ(Place(), CentreOf(left));

    // The next hint takes nothing of this one along.
    ShowTap(1, HintDelayAction::Freeze);
    EXPECT_FALSE(hand.Object().FindInChildren<HintHandDragLine>());
    EXPECT_FALSE(item.isShown);
}

TEST_F(HintHands, GlidesToTheNextTargetWhileItIsSeen) {
    ShowTap(-1, HintDelayAction::Freeze);
    RunFor(1);
    hand.InitTapHint({right}, {.tapCount = 1});
    hand.Appear(true, false);
    EXPECT_EQ(Place(), CentreOf(left));
    RunFor(0.125);
    EXPECT_NEAR(Place().x, 640, 40);
    RunFor(0.2);
    EXPECT_EQ(Place(), CentreOf(right));
    EXPECT_EQ(hand.State(), State::Action);
}

TEST_F(HintHands, AHintDirectlyAfterHidingIsSeenAndStays) {
    for (HintDelayAction before : {HintDelayAction::Freeze, HintDelayAction::HideAndDelay}) {
        ShowTap(1, before);
        RunFor(1.5);
        hand.Hide(false);
        RunFor(0.1);
        hand.InitTapHint({right}, {});
        hand.Appear(true, false);
        EXPECT_EQ(Place(), CentreOf(right));
        RunFor(3);
        EXPECT_EQ(Size(), 1);
        EXPECT_EQ(hand.State(), State::Action);
        hand.Hide(true);
    }
}

TEST_F(HintHands, StaysOnItsTargetWhileTheCameraMovesThatDrawsIt) {
    auto& eye = SceneObject::Create("Camera").Add<engine::Camera>();
    SceneObject& tile = SceneObject::Create("Tile");
    SceneObject& cell = SceneObject::Create("Cell");
    tile.SetPosition({1, 0, 5});
    cell.SetPosition({-1, 1, 5});
    const auto missesBy = [&](const SceneObject& target) {
        RunFrames(2);
        return glm::distance(Place(), vec2(target.Position()));
    };
    hand.SetScreenSpaceCamera(eye);
    hand.InitTapHint({tile, eye}, {});
    hand.Appear(true, false);
    EXPECT_NEAR(missesBy(tile), 0, 1e-4);
    eye.Object().SetPosition({3, 1, 0});
    EXPECT_NEAR(missesBy(tile), 0, 1e-4);

    hand.InitDragHint({tile, eye}, {cell, eye}, {}, {});
    hand.Appear(true, false);
    RunFor(1.5);
    eye.Object().SetPosition({0, 0, 0});
    EXPECT_NEAR(missesBy(cell), 0, 1e-4);
}

TEST_F(HintHands, FollowsAThingOfTheSceneThroughItsCamera) {
    auto& eye = SceneObject::Create("Camera").Add<engine::Camera>();
    SceneObject& tile = SceneObject::Create("Tile");
    tile.SetPosition({1, 0, 5});
    hand.InitTapHint({tile, eye}, {});
    hand.Appear(true, false);
    EXPECT_NEAR(Place().x, 740, 0.01);
    eye.Object().SetPosition({1, 0, 0});
    RunFrames(1);
    EXPECT_NEAR(Place().x, 640, 0.01);

    eye.size *= 2;
    tile.SetPosition({2, 0, 5});
    RunFrames(1);
    EXPECT_NEAR(Place().x, 690, 0.01) << "it sees twice as much";

    // Buttons of a canvas over the screen stay where they are, whatever camera is named.
    hand.InitTapHint({left, eye}, {});
    EXPECT_EQ(Place(), CentreOf(left));
}

}
