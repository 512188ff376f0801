#include "quillory/base/touch/TouchControls.h"

#include <gmock/gmock.h>

#include "engine/drawing/Screen.h"
#include "engine/log/Log.h"
#include "engine/Stage.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Graphic.h"

using namespace Quillory;
using engine::Touch;
using engine::Touches;
using engine::TouchPhase;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;

namespace {

/// Writes down what it is told and then does what the test wants.
class Router : public ISceneTouchController {
public:
    std::vector<std::string> heard;
    std::function<void(const std::string& what)> reaction = [](const std::string&) {};

    void TouchBegin(TouchInput& touch) override { Hear("begin", touch); }
    void TouchContinue(TouchInput& touch, TouchPhase phase) override {
        Hear(phase == TouchPhase::Moved ? "move" : "rest", touch);
    }
    void TouchEnd(TouchInput& touch) override { Hear("end", touch); }
    void TouchCancel(TouchInput& touch) override { Hear("cancel", touch); }
    void ProcessGesture(GestureFlags gesture) override {
        if (gesture == GestureFlags::Pinch) heard.push_back("pinch");
    }

private:
    void Hear(const std::string& what, const TouchInput& touch) {
        heard.push_back(what + " " + std::to_string(touch.Touch.finger));
        reaction(heard.back());
    }
};

class TouchControlsTest : public engine::Stage {
protected:
    TouchControlsTest() { controls.SetTouchController(&router); }

    std::vector<std::string> NextFrame() {
        router.heard.clear();
        RunFrames(1);
        return router.heard;
    }

    TouchControls& controls = root.Add<TouchControls>();
    Router router;
};

}

TEST_F(TouchControlsTest, TwoFingersAreFollowedSideBySide) {
    EXPECT_THAT(NextFrame(), IsEmpty());
    Touches::Press(1, {10, 10});
    Touches::Press(2, {500, 10});
    EXPECT_THAT(NextFrame(), ElementsAre("begin 1", "begin 2", "pinch"));
    Touches::Move(2, {510, 10});
    EXPECT_THAT(NextFrame(), ElementsAre("rest 1", "move 2", "pinch"));
    Touches::Release(1);
    EXPECT_THAT(NextFrame(), ElementsAre("end 1", "rest 2", "pinch"));
    EXPECT_THAT(controls.ActiveTouches, testing::SizeIs(1));
    // What the phone takes away ends, too.
    Touches::CancelAll();
    EXPECT_THAT(NextFrame(), ElementsAre("end 2", "pinch"));
    EXPECT_THAT(NextFrame(), IsEmpty());
}

/// Such as the developers' console, which hangs below the same root.
TEST_F(TouchControlsTest, WhatLiesOnThePublishersOwnScreensNeverReachesTheGame) {
    engine::SceneObject& screen = engine::SceneObject::Create("screen", &root);
    screen.Add<engine::Canvas>();
    engine::SceneObject& panel = engine::SceneObject::Create("panel", &screen);
    panel.SetPlacement({.anchorMin = {0, 0}, .anchorMax = {0.5f, 1}, .sizeDelta = {0, 0}});
    panel.Add<engine::Graphic>();
    RunFrames(1);
    Touches::Press(1, {10, 10});
    Touches::Press(2, {engine::Screen::Size().x - 10, 10});
    EXPECT_THAT(NextFrame(), ElementsAre("begin 2", "pinch"));
    Touches::Move(1, {engine::Screen::Size().x - 50, 10});
    EXPECT_THAT(NextFrame(), ElementsAre("rest 2", "pinch"));
}

TEST_F(TouchControlsTest, AFingerKnowsTheLengthOfItsWayAndEndsWithTheRecordBefore) {
    const auto touch = controls.HandleTouchStart({.finger = 5, .position = {100, 100}});
    controls.HandleTouchContinue({.finger = 5, .position = {103, 100}, .phase = TouchPhase::Moved});
    EXPECT_EQ(touch->Touch.position, engine::vec2(103, 100));
    controls.HandleTouchEnd({.finger = 5, .position = {103, 104}, .phase = TouchPhase::Ended});
    EXPECT_FLOAT_EQ(touch->ClickDistanceMoved, 7);
    EXPECT_EQ(touch->frameDeltaPosition, engine::vec2(0, 4));
    EXPECT_EQ(touch->LastTouchPos, engine::vec2(103, 104));
    EXPECT_EQ(touch->Touch.position, engine::vec2(103, 100));
    EXPECT_EQ(touch->GetOriginalTouchPosition(), engine::vec2(100, 100));
}

TEST_F(TouchControlsTest, FingersAreForgottenInSilence) {
    const std::pair<const char*, std::function<void()>> occasions[] = {
        {"touches are switched off",
         [&] { controls.SetTouchEnabled(false), controls.SetTouchEnabled(true); }},
        {"a router comes", [&] { controls.SetTouchController(&router); }},
        {"the scene changes", [] { engine::Scenes::SceneChanged(); }},
    };
    for (const auto& [occasion, happens] : occasions) {
        SCOPED_TRACE(occasion);
        Touches::Press(1, {10, 10});
        EXPECT_THAT(NextFrame(), ElementsAre("begin 1", "pinch"));
        happens();
        EXPECT_THAT(NextFrame(), ElementsAre("pinch"));
        Touches::Release(1);
        EXPECT_THAT(NextFrame(), ElementsAre("pinch"));
        RunFrames(1);
    }
}

TEST_F(TouchControlsTest, ARouterMaySwitchTouchesOffWhileItIsTold) {
    router.reaction = [&](const std::string& what) {
        if (what == "begin 1") controls.SetTouchEnabled(false);
    };
    Touches::Press(1, {10, 10});
    Touches::Press(2, {20, 10});
    EXPECT_THAT(NextFrame(), ElementsAre("begin 1"));
    EXPECT_THAT(controls.ActiveTouches, IsEmpty());
    EXPECT_THAT(NextFrame(), IsEmpty());
}

TEST_F(TouchControlsTest, NothingIsToldToARouterThatIsGone) {
    auto shortLived = std::make_unique<Router>();
    controls.SetTouchController(shortLived.get());
    Touches::Press(1, {10, 10});
    RunFrames(1);
    shortLived.reset();
    RunFrames(1);
    controls.CancelActiveTouches();
    EXPECT_THAT(controls.ActiveTouches, IsEmpty());
}

TEST_F(TouchControlsTest, CancellingTellsTheRouterUnlessItFails) {
    Touches::Press(1, {10, 10});
    Touches::Press(2, {20, 10});
    RunFrames(1);
    router.heard.clear();
    router.reaction = [](const std::string&) { throw std::runtime_error("broken"); };
    EXPECT_THROW(controls.CancelActiveTouches(), std::runtime_error);
    EXPECT_THAT(controls.ActiveTouches, testing::SizeIs(2));

    router.reaction = [](const std::string&) {};
    controls.CancelActiveTouches();
    EXPECT_THAT(router.heard, ElementsAre("cancel 1", "cancel 1", "cancel 2"));
    EXPECT_THAT(controls.ActiveTouches, IsEmpty());
}

TEST_F(TouchControlsTest, AFingerThatBeginsTwiceEndsItsFirstTouch) {
    engine::Log::KeepLines();
    const auto first = controls.HandleTouchStart({.finger = 3});
    first->Type = TouchInput::TOUCH_TYPE::DRAG;
    router.reaction = [](const std::string& what) {
        if (what == "end 3") throw std::runtime_error("broken");
    };
    const auto second = controls.HandleTouchStart({.finger = 3});
    EXPECT_THAT(router.heard, ElementsAre("begin 3", "end 3", "begin 3"));
    EXPECT_EQ(controls.ActiveTouches.at(3), second);
    EXPECT_THAT(
        engine::Log::TakeLines(),
        ElementsAre("warning: TOUCHCONTROLS - Detected touch that has the same fingerId as an existing one. "
                    "fingerID: 3, Type: DRAG",
                    "error: TOUCHCONTROLS - Error while ending existing touch: broken"));
}

TEST_F(TouchControlsTest, ARouterThatFailsWithOneFingerStillHearsOfTheOther) {
    Touches::Press(1, {10, 10});
    Touches::Press(2, {20, 10});
    RunFrames(2);
    router.reaction = [](const std::string& what) {
        if (what == "end 1") throw std::runtime_error("broken");
    };
    Touches::Release(1);
    Touches::Release(2);
    EXPECT_THAT(NextFrame(), ElementsAre("end 1", "end 2", "pinch"));
    EXPECT_THAT(controls.ActiveTouches, IsEmpty());
}

TEST_F(TouchControlsTest, ThereIsOneUntilItIsDestroyed) {
    engine::SceneObject& later = engine::SceneObject::Create("Later");
    EXPECT_FALSE(later.Add<TouchControls>().IsEnabled());
    EXPECT_FALSE(later.IsActive());
    EXPECT_EQ(TouchControls::Instance, &controls);

    root.DestroyNow();
    auto& next = engine::SceneObject::Create("Next").Add<TouchControls>();
    EXPECT_EQ(TouchControls::Instance, &next);
}
