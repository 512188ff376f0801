#include "engine/input/Touch.h"

#include <gmock/gmock.h>

#include "engine/input/Gesture.h"
#include "engine/input/Keyboard.h"
#include "engine/Stage.h"

namespace engine {

using testing::ElementsAre;
using testing::IsEmpty;

namespace {

class TouchTest : public Stage {
protected:
    /// What the fingers did in the next frame: "1 began 10,20".
    static std::vector<std::string> NextFrame() {
        static constexpr std::array Names{"began", "moved", "rests", "ended", "cancelled"};
        RunFrames(1);
        std::vector<std::string> seen;
        for (const Touch& touch : Touches::Current())
            seen.push_back(std::to_string(touch.finger) + " " + Names[static_cast<std::size_t>(touch.phase)] +
                           " " + std::to_string(std::lround(touch.position.x)) + "," +
                           std::to_string(std::lround(touch.position.y)));
        return seen;
    }
};

}

TEST_F(TouchTest, AQuickTapIsSeenToBeginToRestAndToEnd) {
    Touches::Press(1, {10, 20});
    Touches::Release(1);
    EXPECT_THAT(NextFrame(), ElementsAre("1 began 10,20"));
    EXPECT_THAT(NextFrame(), ElementsAre("1 rests 10,20"));
    EXPECT_THAT(NextFrame(), ElementsAre("1 ended 10,20"));
    EXPECT_THAT(NextFrame(), IsEmpty());
}

TEST_F(TouchTest, AFlickIsSeenAtItsLastPlaceBeforeItEnds) {
    Touches::Press(1, {10, 20});
    Touches::Move(1, {30, 20});
    Touches::Move(1, {50, 20});
    Touches::Release(1);
    EXPECT_THAT(NextFrame(), ElementsAre("1 began 10,20"));
    EXPECT_THAT(NextFrame(), ElementsAre("1 moved 50,20"));
    EXPECT_EQ(Touches::Current()[0].delta, vec2(40, 0));
    EXPECT_THAT(NextFrame(), ElementsAre("1 ended 50,20"));
}

TEST_F(TouchTest, TwoQuickTapsOfOneFingerFollowEachOther) {
    for (const float x : {1.0f, 2.0f}) {
        Touches::Press(1, {x, 0});
        Touches::Release(1);
    }
    std::vector<std::string> all;
    for (int i = 0; i < 7; ++i)
        for (const std::string& seen : NextFrame()) all.push_back(seen);
    EXPECT_THAT(all, ElementsAre("1 began 1,0", "1 rests 1,0", "1 ended 1,0", "1 began 2,0", "1 rests 2,0",
                                 "1 ended 2,0"));
}

TEST_F(TouchTest, WithoutMultiTouchOnlyTheFirstFingerCounts) {
    Touches::Press(1, {1, 0});
    Touches::Press(2, {2, 0});
    EXPECT_THAT(NextFrame(), ElementsAre("1 began 1,0", "2 began 2,0"));
    Touches::SetMultiTouch(false);
    EXPECT_THAT(NextFrame(), ElementsAre("1 rests 1,0", "2 cancelled 2,0"));

    Touches::Press(3, {3, 0});
    EXPECT_THAT(NextFrame(), ElementsAre("1 rests 1,0"));
    Touches::Release(1);
    EXPECT_THAT(NextFrame(), ElementsAre("1 ended 1,0"));
    EXPECT_THAT(NextFrame(), IsEmpty()) << "a finger that was down beside the first one must come down again";
    Touches::SetMultiTouch(true);
}

TEST_F(TouchTest, AFingerThatAnotherScreenTookIsCancelledInTheGame) {
    Touches::Press(1, {1, 0});
    RunFrames(1);
    {
        const Touches::Elsewhere nativeScreen;
        Touches::Release(1);
        Touches::Press(2, {2, 0});
        Touches::Sample();
        EXPECT_EQ(Touches::Current()[0].finger, 2);
    }
    EXPECT_THAT(NextFrame(), ElementsAre("1 cancelled 1,0"));
    EXPECT_THAT(NextFrame(), IsEmpty());
}

TEST_F(TouchTest, AKeyGoesDownOnceAndTextNeedsSomebodyWhoWantsIt) {
    std::string typed;
    Keyboard::OnText.Add([](const std::string&) {});
    Keyboard::OnText.Add(Forever, [&](const std::string& text) { typed += text; });
    Keyboard::Type("a");
    Keyboard::Press({.key = Key::X});
    RunFrames(1);
    EXPECT_TRUE(Keyboard::WentDown(Key::X));
    Keyboard::Press({.key = Key::X}, true);
    Keyboard::SetTyping(true);
    Keyboard::Type("ü");
    RunFrames(1);
    EXPECT_FALSE(Keyboard::WentDown(Key::X));
    EXPECT_EQ(typed, "ü");
}

TEST_F(TouchTest, APinchTellsHowMuchTheFingersMovedApart) {
    PinchGesture pinch;
    std::vector<std::pair<Gesture::State, float>> seen;
    pinch.OnUpdated.Add(Forever, [&](const Gesture& gesture) {
        seen.emplace_back(gesture.GetState(), static_cast<const PinchGesture&>(gesture).ScaleMultiplier());
    });
    Touches::Press(1, {0, 0});
    RunFrames(1);
    Touches::Press(2, {100, 0});
    RunFrames(1);
    Touches::Move(2, {150, 0});
    RunFrames(2);
    Touches::Release(1);
    RunFrames(1);
    EXPECT_THAT(
        seen,
        ElementsAre(std::pair(Gesture::State::Began, 1.0f), std::pair(Gesture::State::Executing, 1.5f),
                    std::pair(Gesture::State::Executing, 1.0f), std::pair(Gesture::State::Ended, 1.0f)));
}

TEST_F(TouchTest, APanBeginsAnewForWhoJoinsLateAndMayEndInsideItsHandler) {
    auto pan = std::make_unique<PanGesture>();
    std::vector<Gesture::State> seen;
    pan->OnUpdated.Add(Forever, [&](const Gesture& gesture) {
        seen.push_back(gesture.GetState());
        if (seen.size() == 4) pan.reset();
    });
    Touches::Press(1, {0, 0});
    RunFrames(2);
    pan->Restart();
    RunFrames(3);
    EXPECT_THAT(seen, ElementsAre(Gesture::State::Began, Gesture::State::Executing, Gesture::State::Began,
                                  Gesture::State::Executing));
}

}
