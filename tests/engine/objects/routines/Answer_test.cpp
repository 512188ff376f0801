#include "engine/objects/routines/Answer.h"

#include "engine/objects/routines/Tween.h"
#include "engine/Stage.h"

namespace engine {
namespace {

class Actor : public Component {
public:
    Routine WaitLong(std::string* log) {
        *log += "attack ";
        co_await Seconds(100);
        *log += "never ";
    }
    Routine WaitFor(Ref<Actor> other, std::string* log) {
        co_await other->WaitLong(log);
        *log += "after ";
    }
};

class AnswerTest : public Stage {
protected:
    Actor& actor = root.Add<Actor>();
    SceneObject& other = SceneObject::Create("Other");
    std::string log;
    /// Takes callbacks as the game's objects do.
    Action taken;
};

TEST_F(AnswerTest, TheRoutineGoesOnInsideTheCall) {
    const RoutineHandle routine = actor.Run([this]() -> Routine {
        Answer<> landed;
        taken = landed;
        log += co_await landed ? "landed " : "lost ";
    });
    RunFrames(3);
    EXPECT_EQ(log, "");
    const Action copy = taken;
    copy();
    log += "caller ";
    taken();
    EXPECT_EQ(log, "landed caller ");
    EXPECT_FALSE(IsRunning(routine));
}

TEST_F(AnswerTest, ACallThatCameBeforeTheWaitCountsAndBringsItsArgument) {
    actor.Run([this]() -> Routine {
        Answer<int> chosen;
        const Callback<int> choose = chosen;
        choose(7);
        choose(8);
        log += std::to_string((co_await chosen).value());
        Answer<int, std::string> both;
        After(&actor, 0.01f, [call = Callback<int, std::string>(both)] { call(1, "x"); });
        const auto [number, text] = (co_await both).value();
        log += std::to_string(number) + text;
    });
    EXPECT_EQ(log, "7");
    RunFrames(2);
    EXPECT_EQ(log, "71x");
}

/// Whatever held the callback and lets go of it: the wait ends in one of the next frames.
TEST_F(AnswerTest, NoWaitOutlivesTheLastHolderOfItsCallback) {
    class Holder : public Component {
    public:
        Action onDone;
    };
    auto& holder = other.Add<Holder>();
    Event<> event;
    TweenId delay;
    const std::pair<const char*, std::pair<std::function<void(Action)>, std::function<void()>>> cases[] = {
        {"nobody took it", {[](const Action&) {}, [] {}}},
        {"forgotten", {[&](const Action& call) { taken = call; }, [&] { taken = {}; }}},
        {"event cleared", {[&](const Action& call) { event.Add(call); }, [&] { event.Clear(); }}},
        {"its closure's owner is gone",
         {[&](const Action& call) {
              SceneObject& owner = SceneObject::Create("Owner");
              taken = {&owner, [call] { call(); }};
              owner.DestroyNow();
          },
          [&] { taken(); }}},
        {"tween cancelled",
         {[&](const Action& call) { delay = After(&root, 10, call); }, [&] { Tween::Cancel(delay); }}},
        {"holder destroyed", {[&](const Action& call) { holder.onDone = call; }, [&] { other.Destroy(); }}},
    };
    for (const auto& [name, steps] : cases) {
        log.clear();
        const auto& take = steps.first;
        actor.Run([&]() -> Routine {
            Answer<> done;
            take(done);
            log += co_await done ? "called" : "over";
        });
        EXPECT_EQ(log, "") << name;
        steps.second();
        EXPECT_EQ(log, "") << name << ": never in the middle of what lets go";
        RunFrames(3);
        EXPECT_EQ(log, "over") << name;
    }
}

TEST_F(AnswerTest, ACallAfterTheRoutineWasStoppedIsHarmless) {
    const RoutineHandle routine = actor.Run([this]() -> Routine {
        Answer<> done;
        taken = done;
        co_await done;
        log += "never";
    });
    actor.Stop(routine);
    RunFrames(1);
    EXPECT_FALSE(taken);
    taken();
    EXPECT_EQ(log, "");
}

TEST_F(AnswerTest, AStoppedWaitIsNotMistakenForTheNextOne) {
    Action late;
    actor.Run([&]() -> Routine {
        Answer<> first;
        late = first;
        taken = first;
        co_await first;
        log += "1";
        Answer<> second;
        taken = second;
        co_await second;
        log += "2";
    });
    taken();
    late();
    EXPECT_EQ(log, "1");
    taken();
    EXPECT_EQ(log, "12");
}

TEST_F(AnswerTest, AnEventIsAwaitedOnceARaiseInItsOrder) {
    Event<int> event;
    event.Add(&root, [this](int) { log += "a"; });
    actor.Run([&]() -> Routine {
        while (const auto value = co_await event) log += std::to_string(*value);
        log += "gone";
    });
    event.Add(&root, [this](int) { log += "b "; });
    event(1);
    event(2);
    EXPECT_EQ(log, "a1b ab 2") << "the second wait began after the last handler";
    {
        Event<> shortLived;
        actor.Run([&]() -> Routine { log += co_await shortLived ? " raised" : " event gone"; });
    }
    RunFrames(2);
    EXPECT_EQ(log, "a1b ab 2 event gone");
}

TEST_F(AnswerTest, ATaskIsAwaitedWithItsResultAndItsException) {
    OneShot<int> ready;
    const auto load = [ready](bool fails) -> Task<int> {
        const int value = co_await ready;
        if (fails) throw std::runtime_error("no file");
        co_return value;
    };
    actor.Run([this, task = load(false)]() -> Routine { log += std::to_string(co_await task); });
    actor.Run([this, task = load(true)]() -> Routine {
        try {
            co_await task;
        } catch (const std::runtime_error& error) {
            log += error.what();
        }
    });
    const RoutineHandle stopped = actor.Run([this, task = load(false)]() -> Routine {
        co_await task;
        log += "never";
    });
    actor.Stop(stopped);
    ready.Set(5);
    EXPECT_EQ(log, "5no file");
}

TEST_F(AnswerTest, ATaskWaitsForCallbacksAndEventsToo) {
    Event<> event;
    const auto wait = [&]() -> Task<> {
        Answer<> done;
        taken = done;
        log += co_await done ? "called " : "over ";
        co_await event;
        log += "raised";
    };
    wait();
    taken();
    event();
    EXPECT_EQ(log, "called raised");
}

TEST_F(AnswerTest, WhoWaitsForTheRoutineOfADestroyedObjectGoesOn) {
    auto& enemy = other.Add<Actor>();
    actor.Run(actor.WaitFor(enemy, &log));
    RunFrames(2);
    EXPECT_EQ(log, "attack ");
    other.Destroy();
    RunFrames(2);
    EXPECT_EQ(log, "attack after ");
}

TEST_F(AnswerTest, ACallDoesNotWakeTheRoutineOfADestroyedObject) {
    class Fragile : public Component {
    public:
        Routine Wait(Action* taken, std::string* log) {
            Answer<> done;
            *taken = done;
            co_await done;
            *log += "never ";
        }
    };
    auto& fragile = other.Add<Fragile>();
    actor.Run([&]() -> Routine {
        co_await fragile.Wait(&taken, &log);
        log += "after";
    });
    other.DestroyNow();
    taken();
    EXPECT_EQ(log, "after");
}

TEST_F(AnswerTest, ARoutineMayEndItsOwnComponentInsideTheCall) {
    actor.Run([this]() -> Routine {
        Answer<> done;
        taken = done;
        co_await done;
        root.DestroyNow();
        log += "last step";
        co_await NextFrame;
        log += "never";
    });
    taken();
    RunFrames(2);
    EXPECT_EQ(log, "last step");
}

}
}
