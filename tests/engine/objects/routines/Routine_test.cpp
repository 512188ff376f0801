#include "engine/objects/routines/Tween.h"
#include "engine/Stage.h"
#include "engine/time/BackgroundWork.h"
#include "engine/time/Steps.h"

namespace engine {
namespace {

class Actor : public Component {
public:
    std::string log;
    RoutineHandle running;
    bool flag = false;

    Routine Say(std::string text) {
        log += text;
        co_return;
    }
    Routine Wait(double seconds) {
        log += "a";
        co_await Seconds(seconds);
        log += "b";
    }
    Routine Outer() {
        co_await Wait(0.1);
        log += "c";
    }
    Routine Thrower() {
        co_await NextFrame;
        throw std::runtime_error("inner");
    }
    Routine Catcher() {
        try {
            co_await Thrower();
        } catch (const std::runtime_error& error) {
            log += error.what();
        }
    }
    Routine StopsItself() {
        co_await NextFrame;
        Stop(running);
        log += "goes on to the next wait";
        co_await NextFrame;
        log += " but not further";
    }
    Routine DestroysItself() {
        co_await NextFrame;
        Object().DestroyNow();
        log += "still here";
        copy = log;
        co_await NextFrame;
        copy = "never";
    }
    static inline std::string copy;
};

class RoutineTest : public Stage {
protected:
    Actor& actor = root.Add<Actor>();
};

TEST_F(RoutineTest, TheFirstStepRunsInTheCallAndAWaitOfNothingDoesNotWait) {
    EXPECT_FALSE(actor.Run(actor.Wait(0)));
    EXPECT_EQ(actor.log, "ab");
    EXPECT_FALSE(actor.Run(actor.Say("!")));
    const RoutineHandle handle = actor.Run(actor.Wait(0.05));
    EXPECT_TRUE(handle && IsRunning(handle));
    RunFor(0.1);
    EXPECT_EQ(actor.log, "ab!ab");
    EXPECT_TRUE(handle && !IsRunning(handle)) << "the handle stays set";
}

TEST_F(RoutineTest, AWaitAsLongAsATweenFindsItFinished) {
    bool isOver = false;
    for (const float seconds : {0.1f, 0.35f, 1.0f / 3, 0.7f}) {
        Tween::Move(root, {1, 0, 0}, seconds, {.onEnd = {&actor, [&] { isOver = true; }}});
        actor.Run([&, seconds]() -> Routine {
            co_await Seconds(seconds);
            EXPECT_TRUE(std::exchange(isOver, false));
            actor.log += ".";
        });
        RunFor(1);
    }
    EXPECT_EQ(actor.log, "....");
}

TEST_F(RoutineTest, ConditionsAreTestedOnceAFrameAfterTheUpdatesAndNeverInTheCall) {
    int tests = 0;
    actor.Run([&]() -> Routine {
        co_await Until([&] {
            ++tests;
            return tests == 3;
        });
        actor.log = "done";
    });
    EXPECT_EQ(tests, 0);
    RunFrames(2);
    EXPECT_EQ(tests, 2);
    RunFrames(3);
    EXPECT_EQ(tests, 3);
    EXPECT_EQ(actor.log, "done");
}

TEST_F(RoutineTest, AnExceptionOfAnInnerRoutineReachesTheOneThatWaits) {
    actor.Run(actor.Catcher());
    RunFrames(2);
    EXPECT_EQ(actor.log, "inner");
}

TEST_F(RoutineTest, StoppingAlsoStopsWhatItWaitsForAndIsLegalFromInside) {
    const RoutineHandle outer = actor.Run(actor.Outer());
    actor.Stop(outer);
    actor.Stop(outer);
    RunFor(0.2);
    EXPECT_EQ(actor.log, "a");

    actor.log.clear();
    actor.running = actor.Run(actor.StopsItself());
    RunFrames(4);
    EXPECT_EQ(actor.log, "goes on to the next wait");
}

TEST_F(RoutineTest, EndsWithoutCallingBackWhenItsObjectGoes) {
    actor.Run(actor.Wait(0.05));
    root.SetActive(false);
    root.SetActive(true);
    RunFor(0.2);
    EXPECT_EQ(actor.log, "a");
    EXPECT_FALSE(IsRunning(actor.Run(actor.Say("x"))));

    actor.Run(actor.DestroysItself());
    RunFrames(3);
    EXPECT_EQ(Actor::copy, "axstill here");
}

TEST_F(RoutineTest, StartsNothingOnAnInactiveObject) {
    root.SetActive(false);
    EXPECT_FALSE(actor.Run(actor.Say("x")));
    EXPECT_EQ(actor.log, "");
}

TEST_F(RoutineTest, TasksGoOnWithoutTheirStarterAndDeliverOnTheMainThread) {
    auto compute = []() -> Task<int> {
        const int value = co_await Background([] { return IsMainThread() ? 0 : 20; });
        co_await Delay(0.05);
        co_return value + (IsMainThread() ? 1 : 0);
    };
    const Task<int> task = compute();
    for (int i = 0; i < 100 && !task.IsDone(); ++i) {
        FinishBackgroundWork();
        RunFrames(1);
    }
    EXPECT_EQ(task.Result(), 21);
}

TEST_F(RoutineTest, AOneShotWakesItsWaitersInOrder) {
    OneShot<int> ready;
    std::string order;
    auto wait = [&](std::string name) -> Task<> { order += name + std::to_string(co_await ready); };
    wait("a");
    wait("b");
    ready.Set(1);
    ready.Set(2);
    wait("c");
    EXPECT_EQ(order, "a1b1c1");
}

TEST_F(RoutineTest, AConditionMayEndItsOwnRoutine) {
    bool wasReached = false;
    actor.Run([&]() -> Routine {
        const std::string name = "a text of the routine that is too long to be stored in place";
        co_await Until([&] {
            root.SetActive(false);
            actor.log = name.substr(0, 6);
            return true;
        });
        wasReached = true;
    });
    RunFrames(2);
    EXPECT_EQ(actor.log, "a text");
    EXPECT_FALSE(wasReached);
}

TEST_F(RoutineTest, GameTimeStandsStillWhereTheScaleIsZeroAndRealTimeGoesOn) {
    std::string order;
    auto wait = [&]() -> Task<> {
        co_await Delay(0.1);
        order += "real ";
    };
    actor.Run([&]() -> Routine {
        co_await Seconds(0.05);
        order += "game ";
    });
    Time::SetScale(0);
    wait();
    RunFor(0.2);
    EXPECT_EQ(order, "real ");
    Time::SetScale(1);
    RunFor(0.1);
    EXPECT_EQ(order, "real game ");

    const double before = Time::Now();
    Frame::Run(5);
    EXPECT_NEAR(Time::Now() - before, Time::MaximumDelta(), 1e-6)
        << "after a long frame the game goes on softly";
    EXPECT_EQ(Time::UnscaledDelta(), 5);
}

TEST_F(RoutineTest, EndOfFrameComesAfterDrawingAndTheNextFrameAfterItsUpdates) {
    static std::string order;
    class Updated : public Component {
    protected:
        void OnUpdate() override { order += "update "; }
    };
    static const AtStep drawing{Step::Draw, [] { order += "draw "; }};
    root.Add<Updated>();
    actor.Run([]() -> Routine {
        co_await EndOfFrame;
        order += "end ";
        co_await NextFrame;
        order += "next ";
    });
    RunFrames(2);
    EXPECT_EQ(order, "update draw end update next draw ");
    order.clear();
}

}
}
