#include "engine/objects/routines/Tween.h"

#include "engine/Stage.h"

namespace engine {
namespace {

using TweenTest = Stage;

TEST_F(TweenTest, AppliesTheExactEndBeforeItsCallback) {
    std::string calls;
    Tween::MoveLocal(
        root, {1, 2, 3}, 0.1f,
        {.delay = 0.05f,
         .easing = Ease::OutBack,
         .onEnd = {&root, [&] { calls += root.LocalPosition() == vec3(1, 2, 3) ? "exact" : "near"; }}});
    root.SetLocalPosition({5, 5, 5});  // the start is read when the delay has run out
    RunFrames(2);
    EXPECT_EQ(root.LocalPosition(), vec3(5, 5, 5));
    RunFor(0.2);
    EXPECT_EQ(calls, "exact");
}

TEST_F(TweenTest, WithoutTimeTheValueIsSetInTheCallAndTheEndComesWithTheNextAdvance) {
    int ends = 0;
    const TweenId id = Tween::Scale(root, vec3(3), 0, {.onEnd = {&root, [&] { ++ends; }}});
    EXPECT_EQ(root.LocalScale(), vec3(3));
    EXPECT_EQ(ends, 0);
    EXPECT_TRUE(Tween::IsRunning(id));
    RunFrames(1);
    EXPECT_EQ(ends, 1);
}

TEST_F(TweenTest, ManyMayStartAndEndInsideAnEnd) {
    int ends = 0;
    TweenId own = NoTween;
    own = Tween::Scale(root, vec3(2), 0.01f,
                       {.onEnd = {&root, [&] {
                                      EXPECT_FALSE(Tween::IsRunning(own));
                                      for (int i = 0; i < 100; ++i)
                                          Tween::Move(root, vec3(1), 0.01f,
                                                      {.onEnd = {&root, [&] { ++ends; }}});
                                      const TweenId cancelled = After(&root, 0.01f, [&] { ends = -1000; });
                                      Tween::Cancel(cancelled);
                                      Tween::Cancel(own);
                                  }}});
    RunFrames(4);
    EXPECT_EQ(ends, 100);
}

TEST_F(TweenTest, DiesSilentlyWithItsTargetAndGoesOnWhileThatIsInactive) {
    int ends = 0;
    SceneObject& other = SceneObject::Create("Other");
    Tween::Scale(other, vec3(2), 0.05f, {.onEnd = {&root, [&] { ++ends; }}});
    Tween::Scale(root, vec3(2), 0.05f, {.onEnd = {&root, [&] { ++ends; }}});
    other.DestroyNow();
    root.SetActive(false);
    RunFor(0.1);
    EXPECT_EQ(ends, 1);
}

TEST_F(TweenTest, BackAndForthTakesTwiceTheTimeEachRound) {
    const double start = Time::Now();
    double end = 0;
    Tween::MoveLocal(root, {1, 0, 0}, 0.25f,
                     {.onEnd = {&root, [&] { end = Time::Now(); }}, .repeat = 2, .backAndForth = true});
    RunFor(0.25);
    EXPECT_NEAR(root.LocalPosition().x, 1, 1e-4);
    RunFor(1);
    EXPECT_NEAR(end - start, 1, 0.02);
    EXPECT_EQ(root.LocalPosition().x, 0);
}

TEST_F(TweenTest, NoCallFollowsTheStepThatDestroysItsTarget) {
    SceneObject& other = SceneObject::Create("Other");
    bool hasEnded = false;
    Tween::Value<float>(&other, 0, 1, 0.01f, {&root, [&](float) { other.DestroyNow(); }},
                        {.onEnd = {&root, [&] { hasEnded = true; }}});
    RunFrames(3);
    EXPECT_FALSE(hasEnded);
}

TEST_F(TweenTest, AnExceptionInAStepEndsOnlyThatStep) {
    int steps = 0;
    int ends = 0;
    Tween::Value<float>(&root, 0, 1, 0.04f,
                        {&root,
                         [&](float) {
                             ++steps;
                             throw std::runtime_error("on purpose");
                         }},
                        {.onEnd = {&root, [&] { ++ends; }}});
    RunFrames(10);
    EXPECT_EQ(steps, 3);
    EXPECT_EQ(ends, 1);
}

TEST_F(TweenTest, ASlotCancelsWhatItHeldWhenItIsGivenTheNext) {
    std::string ends;
    TweenSlot slot;
    slot = Tween::Scale(root, vec3(2), 0.05f, {.onEnd = {&root, [&] { ends += "a"; }}});
    slot = Tween::Scale(root, vec3(3), 0.05f, {.onEnd = {&root, [&] { ends += "b"; }}});
    EXPECT_TRUE(slot.IsRunning());
    RunFor(0.1);
    EXPECT_EQ(ends, "b");
    EXPECT_FALSE(slot.IsRunning());
    EXPECT_EQ(root.LocalScale(), vec3(3));

    slot = Tween::Scale(root, vec3(4), 0.05f, {.onEnd = {&root, [&] { ends += "c"; }}});
    slot.Cancel();
    RunFor(0.1);
    EXPECT_EQ(ends, "b");
}

TEST_F(TweenTest, ARoutineGoesOnJustAfterTheEndOrWhenThereWillBeNone) {
    class Actor : public Component {};
    auto& actor = root.Add<Actor>();
    SceneObject& other = SceneObject::Create("Other");
    std::string log;
    TweenSlot slot;
    const auto wait = [&](std::string name, auto start) {
        actor.Run(
            [&log, name, start]() -> Routine { log += name + (co_await start() ? " ends " : " is over "); });
    };
    wait("move",
         [&] { return Tween::Move(root, vec3(1), 0.1f, {.onEnd = {&root, [&] { log += "end of "; }}}); });
    wait("cancelled", [&] { return slot = Tween::Move(root, vec3(1), 0.1f); });
    wait("orphan", [&] { return Tween::Move(other, vec3(1), 10); });
    wait("nothing", [&] { return NoTween; });
    EXPECT_EQ(log, "");
    RunFrames(1);
    EXPECT_EQ(log, "nothing is over ");
    slot.Cancel();
    EXPECT_EQ(log, "nothing is over ") << "nobody goes on inside a cancel";
    RunFrames(1);
    EXPECT_EQ(log, "nothing is over cancelled is over ");
    other.DestroyNow();
    RunFrames(2);
    EXPECT_EQ(log, "nothing is over cancelled is over orphan is over ");
    log.clear();
    RunFor(0.2);
    EXPECT_EQ(log, "end of move ends ");
}

}
}
