#include "engine/animation/AnimationState.h"

#include <gmock/gmock.h>

#include "engine/animation/SkeletonData.h"
#include "engine/Stage.h"

using namespace engine;
using testing::ElementsAre;
using testing::IsEmpty;

namespace {

/// One bone; every animation moves it to a place of its own: "Walk" to 1, "Wave" to 2, and so on.
std::shared_ptr<SkeletonData> Rig() {
    auto rig = std::make_shared<SkeletonData>();
    rig->bones.push_back({"body", -1, vec2(0), {}});
    rig->bones.push_back({"hat", 0, vec2(0), {}});
    const auto add = [&](std::string name, float length, int bone, float x,
                         std::vector<Animation::EventKey> events) {
        Animation animation;
        animation.name = std::move(name);
        animation.length = length;
        animation.bones.push_back({bone, {{{0, {x, 0}, Ease::Linear}}}, {}, {}});
        animation.events = std::move(events);
        rig->animations.push_back(std::make_shared<Animation>(std::move(animation)));
    };
    add("Walk", 1, 0, 1, {{0, "left"}, {0.5f, "right"}});
    add("Wave", 0.5f, 0, 2, {{0.5f, "done"}});
    add("Hat", 1, 1, 5, {});
    return rig;
}

class AnimationStateTest : public testing::Test {
protected:
    std::string Heard() {
        std::string text;
        for (const std::string& word : heard) text += (text.empty() ? "" : " ") + word;
        heard.clear();
        return text;
    }
    void Listen(const TrackEntryRef& entry) {
        const std::string name = entry->Name();
        entry->OnStart.Add(Forever, [this, name] { heard.push_back(name + ":start"); });
        entry->OnComplete.Add(Forever, [this, name] { heard.push_back(name + ":complete"); });
        entry->OnEvent.Add(Forever,
                           [this, name](const std::string& event) { heard.push_back(name + ":" + event); });
    }
    float BodyX() {
        SkeletonPose pose;
        pose.bones.resize(2);
        state.Apply(pose);
        return pose.bones[0].move.x;
    }

    std::vector<std::string> heard;
    AnimationState state{Rig()};
};

TEST_F(AnimationStateTest, CompletesAtTheEndOfEveryLoopWithItsEventsInOrder) {
    Listen(state.Play("Walk", 0, true));
    state.Advance(0.4f);
    EXPECT_EQ(Heard(), "Walk:start Walk:left");
    state.Advance(0.8f);
    EXPECT_EQ(Heard(), "Walk:right Walk:complete Walk:left");
    state.Advance(2);
    EXPECT_EQ(Heard(), "Walk:right Walk:complete Walk:left Walk:right Walk:complete Walk:left");
}

TEST_F(AnimationStateTest, CompletesOnTheFrameInWhichAWaitOfTheSameLengthEnds) {
    Listen(state.Play("Wave"));
    for (int frame = 0; frame < 29; ++frame) state.Advance(1 / 60.0f);
    Heard();
    state.Advance(1 / 60.0f);
    EXPECT_EQ(Heard(), "Wave:done Wave:complete");
    state.Advance(5);
    EXPECT_EQ(Heard(), "");
    EXPECT_EQ(BodyX(), 2) << "the last pose stays";
}

TEST_F(AnimationStateTest, NeverCompletesAfterItWasReplacedOrCleared) {
    const auto walk = state.Play("Walk", 0, true);
    Listen(walk);
    state.Advance(0.9f);
    Heard();
    // The event at the end of the wave replaces it, so that its completion never comes.
    const auto wave = state.Play("Wave");
    Listen(wave);
    wave->OnEvent.Add(Forever, [this](const std::string&) { Listen(state.Play("Walk")); });
    state.Advance(0.6f);
    EXPECT_EQ(Heard(), "Wave:start Wave:done");
    state.Advance(0.1f);
    EXPECT_EQ(Heard(), "Walk:start Walk:left");
    state.Clear(0);
    state.Advance(5);
    EXPECT_EQ(Heard(), "");
}

TEST_F(AnimationStateTest, AnUnknownNameLeavesTheTrackAlone) {
    const auto walk = state.Play("Walk", 0, true);
    EXPECT_EQ(state.Play("Fly"), nullptr);
    EXPECT_EQ(state.Queue("Fly"), nullptr);
    EXPECT_EQ(state.Current(0), walk);
}

TEST_F(AnimationStateTest, AQueuedOneTakesOverWhenTheCurrentOneOrItsLoopEnds) {
    Listen(state.Play("Wave"));
    Listen(state.Queue("Walk", 0, true));
    state.Advance(0.7f);
    EXPECT_EQ(Heard(), "Wave:start Wave:done Wave:complete Walk:start Walk:left");
    EXPECT_NEAR(state.Current(0)->AnimationTime(), 0.2f, 1e-4f) << "no time is lost between them";

    Listen(state.Queue("Wave", 0, false, 0.5f));
    state.Advance(1.2f);
    EXPECT_EQ(state.Current(0)->Name(), "Walk") << "it waits half a second behind the loop's end";
    state.Advance(0.2f);
    EXPECT_EQ(state.Current(0)->Name(), "Wave");
}

TEST_F(AnimationStateTest, ACallbackMayPlayClearAndAdvance) {
    const auto wave = state.Play("Wave");
    wave->OnComplete.Add(Forever, [this] {
        state.Clear(1);
        state.Play("Walk", 0, true);
        state.Advance(0.25f);
    });
    Listen(state.Play("Hat", 1));
    state.Advance(1.5f);
    EXPECT_EQ(Heard(), "") << "the hat was cleared before its turn came";
    EXPECT_FLOAT_EQ(state.Current(0)->AnimationTime(), 0.25f);
}

TEST_F(AnimationStateTest, TimeScalesEndAndTimeOfAnEntryCanBeSet) {
    const auto walk = state.Play("Walk", 0, true);
    walk->timeScale = 0;
    state.Advance(3);
    EXPECT_EQ(walk->AnimationTime(), 0);
    walk->timeScale = 2;
    walk->SetTrackTime(2.25f);
    EXPECT_FLOAT_EQ(walk->AnimationTime(), 0.25f);
    Listen(walk);
    walk->SetAnimationEnd(0.5f);
    state.Advance(0.25f);
    EXPECT_EQ(Heard(), "Walk:right Walk:complete Walk:left");
    EXPECT_FLOAT_EQ(walk->Duration(), 1);
}

TEST_F(AnimationStateTest, MixesFromWhatWasShownAndShowsTheFirstOneAtOnce) {
    state.mixTime = 0.2f;
    state.Play("Walk", 0, true);
    EXPECT_EQ(BodyX(), 1);
    state.Play("Wave");
    EXPECT_EQ(BodyX(), 1);
    state.Advance(0.1f);
    EXPECT_FLOAT_EQ(BodyX(), 1.5f);
    state.Advance(0.1f);
    EXPECT_EQ(BodyX(), 2);
    state.QueueEmpty(0, 0.2f, 0);
    state.Advance(0.3f);
    EXPECT_EQ(BodyX(), 2) << "it waits for the end of the wave";
    state.Advance(0.1f);
    EXPECT_FLOAT_EQ(BodyX(), 1);
    state.Advance(0.1f);
    EXPECT_EQ(BodyX(), 0);
}

TEST_F(AnimationStateTest, AClearedTrackLeavesItsPoseUntilTheSetupPose) {
    state.Play("Walk");
    EXPECT_EQ(BodyX(), 1);
    state.Clear(0);
    state.QueueEmpty(0, 0, 0);
    state.Advance(1);
    EXPECT_EQ(BodyX(), 1);
    state.ForgetLeftPoses();
    EXPECT_EQ(BodyX(), 0);
}

/// A routine that waits for the end of entries.
class AwaitedEntryTest : public Stage {
protected:
    class Actor : public Component {};

    void Await(std::string name, TrackEntryRef entry) {
        actor.Run(
            [this, name, entry]() -> Routine { log += name + (co_await entry ? " ends " : " is over "); });
    }

    Actor& actor = root.Add<Actor>();
    std::unique_ptr<AnimationState> state = std::make_unique<AnimationState>(Rig());
    std::string log;
};

TEST_F(AwaitedEntryTest, TheWaitEndsWithTheAnimationOrItsLoop) {
    const auto wave = state->Play("Wave");
    wave->OnComplete.Add(Forever, [this] { log += "handler, "; });
    Await("wave", wave);
    Await("loop", state->Play("Walk", 1, true));
    state->Advance(0.4f);
    EXPECT_EQ(log, "");
    state->Advance(0.2f);
    EXPECT_EQ(log, "handler, wave ends ");
    Await("again", wave);
    EXPECT_EQ(log, "handler, wave ends again ends ") << "an end that has been does not come again";
    state->Advance(0.5f);
    EXPECT_EQ(log, "handler, wave ends again ends loop ends ");
}

TEST_F(AwaitedEntryTest, TheWaitEndsWhenTheAnimationNeverWill) {
    Await("replaced", state->Play("Wave"));
    Await("queued", state->Queue("Hat"));
    state->Play("Walk");
    Await("cleared", state->Play("Wave", 1));
    state->Clear(1);
    Await("unknown", state->Play("Dance", 2));
    const auto kept = state->Play("Walk", 3);
    Await("skeleton gone", kept);
    EXPECT_EQ(log, "");
    RunFrames(1);
    EXPECT_EQ(log, "replaced is over queued is over cleared is over unknown is over ");
    state->ClearAll();
    state = nullptr;
    RunFrames(1);
    EXPECT_TRUE(log.ends_with("skeleton gone is over "));
}

}
