#include "engine/objects/routines/Routine.h"

#include "engine/log/Log.h"
#include "engine/objects/routines/Routines.h"
#include "engine/objects/routines/Task.h"
#include "engine/objects/SceneObject.h"
#include "engine/time/Steps.h"
#include "engine/time/Time.h"

namespace engine {

/// A started routine with the ones it waits for.
struct RoutineRun {
    enum class Wait { NextFrame, EndOfFrame, Seconds, Condition, Call };

    RoutineRun(Component& owner, Routine routine)
        : number(++lastNumber), owner(&owner), keepsOwner(owner), routine(std::move(routine)) {}

    static inline std::uint64_t lastNumber = 0;

    std::uint64_t number;
    Component* owner;
    Pin keepsOwner;
    std::optional<Routine> routine;
    /// The innermost one, which goes on next.
    Routine::Coroutine current;

    Wait wait = Wait::NextFrame;
    std::uint64_t since = 0;
    double due = 0;
    std::function<bool()> condition;
    /// Tells a wait for a call from those before it.
    std::uint64_t calls = 0;

    bool isExecuting = false;
    bool isStopped = false;
};

namespace {

// In the order of starting, so in that of their numbers.
std::vector<std::unique_ptr<RoutineRun>> runs;
std::uint64_t pass = 0;

RoutineRun* FindRun(std::uint64_t number) {
    const auto found =
        std::lower_bound(runs.begin(), runs.end(), number,
                         [](const auto& run, std::uint64_t wanted) { return run->number < wanted; });
    if (found == runs.end() || (*found)->number != number || (*found)->isStopped) return nullptr;
    return found->get();
}

bool IsOrphan(Routine::Coroutine routine) {
    const LifeNumber object = routine.promise().object;
    return object != 0 && !lives::IsAlive(object);
}

/// One of them is a member of something that was destroyed.
bool HasOrphans(const RoutineRun& run) {
    for (auto at = run.current; at; at = at.promise().outer)
        if (IsOrphan(at)) return true;
    return false;
}

/// The one that waits for the outermost of them goes on next, if there is one.
void LeaveOrphans(RoutineRun& run) {
    for (auto at = run.current; at; at = at.promise().outer)
        if (IsOrphan(at)) run.current = at.promise().outer;
}

bool IsDue(const RoutineRun& run) {
    if (HasOrphans(run)) return true;
    switch (run.wait) {
        case RoutineRun::Wait::NextFrame:
            return Time::Frame() > run.since;
        case RoutineRun::Wait::Seconds:
            return Time::HasCome(run.due);
        case RoutineRun::Wait::Condition:
            return pass > run.since && run.condition();
        case RoutineRun::Wait::EndOfFrame:
        case RoutineRun::Wait::Call:
            return false;
    }
    return false;
}

}

void Routine::promise_type::Suspend(RoutineRun& run, NextFrameWait) {
    run.wait = RoutineRun::Wait::NextFrame;
    run.since = Time::Frame();
}

void Routine::promise_type::Suspend(RoutineRun& run, EndOfFrameWait) {
    run.wait = RoutineRun::Wait::EndOfFrame;
}

void Routine::promise_type::Suspend(RoutineRun& run, SecondsWait wait) {
    run.wait = RoutineRun::Wait::Seconds;
    run.due = Time::Now() + wait.seconds;
}

void Routine::promise_type::Suspend(RoutineRun& run, UntilWait wait) {
    run.wait = RoutineRun::Wait::Condition;
    run.since = pass;
    run.condition = std::move(wait.condition);
}

RoutineWaker Routine::promise_type::WaitForCall() {
    return Routines::WaitForCall(*run);
}

void RoutineWaker::operator()() const {
    Routines::Wake(*this);
}

std::coroutine_handle<> Routine::promise_type::Final::await_suspend(Coroutine ended) noexcept {
    promise_type& promise = ended.promise();
    promise.run->current = promise.outer;
    return promise.outer ? std::coroutine_handle<>(promise.outer) : std::noop_coroutine();
}

std::coroutine_handle<> Routine::promise_type::Nested::await_suspend(Coroutine outer) noexcept {
    promise_type& inner = routine.coroutine.promise();
    inner.outer = outer;
    inner.run = outer.promise().run;
    inner.run->current = routine.coroutine;
    return routine.coroutine;
}

void Routine::promise_type::Nested::await_resume() const {
    if (const auto error = routine.coroutine.promise().error) std::rethrow_exception(error);
}

Routine::~Routine() {
    if (coroutine) coroutine.destroy();
}

RoutineHandle Routines::Start(Component& owner, Routine routine) {
    const SceneObject& object = owner.Object();
    if (!object.IsActiveInHierarchy() || object.IsDoomed()) {
        Log::Warning("A routine of " + std::string(owner.Class().name) + " cannot start: " + object.Path() +
                     " is inactive");
        return {};
    }
    runs.push_back(std::make_unique<RoutineRun>(owner, std::move(routine)));
    RoutineRun& run = *runs.back();
    run.current = run.routine->coroutine;
    run.current.promise().run = &run;
    ++owner.runningRoutines;

    RoutineHandle handle;
    handle.number = run.number;
    Resume(run);
    return IsRunning(handle) ? handle : RoutineHandle{};
}

RoutineWaker Routines::WaitForCall(RoutineRun& run) {
    run.wait = RoutineRun::Wait::Call;
    RoutineWaker waker;
    waker.routine = run.number;
    waker.wait = ++run.calls;
    return waker;
}

void Routines::Wake(RoutineWaker waker) {
    RoutineRun* run = FindRun(waker.routine);
    const bool isWaiting = run && !run->isExecuting && run->wait == RoutineRun::Wait::Call;
    if (isWaiting && run->calls == waker.wait) Resume(*run);
}

void Routines::Resume(RoutineRun& run) {
    LeaveOrphans(run);
    if (!run.current) return End(run);
    run.isExecuting = true;
    run.current.resume();
    run.isExecuting = false;
    if (!run.current) {
        if (const auto error = run.routine->coroutine.promise().error)
            Guarded("a routine of " + std::string(run.owner->Class().name),
                    [&] { std::rethrow_exception(error); });
    }
    if (!run.current || run.isStopped) End(run);
}

/// A coroutine that is on the stack goes on to its next wait; its memory goes then.
void Routines::End(RoutineRun& run) {
    if (!run.isStopped) --run.owner->runningRoutines;
    run.isStopped = true;
    if (!run.isExecuting) run.routine.reset();
}

void Routines::Stop(RoutineHandle routine) {
    if (RoutineRun* run = FindRun(routine.number)) End(*run);
}

void Routines::StopAll(Component& owner) {
    for (std::size_t i = 0; owner.runningRoutines > 0 && i < runs.size(); ++i)
        if (runs[i]->owner == &owner && !runs[i]->isStopped) End(*runs[i]);
}

bool Routines::IsRunning(RoutineHandle routine) {
    return FindRun(routine.number) != nullptr;
}

void Routines::RunDue() {
    ++pass;
    const std::size_t count = runs.size();
    for (std::size_t i = 0; i < count; ++i) {
        RoutineRun& run = *runs[i];
        if (run.isStopped || run.isExecuting) continue;
        bool isDue = false;
        // A condition reads the routine's own variables, also when it ends the routine.
        run.isExecuting = true;
        try {
            isDue = IsDue(run);
        } catch (const std::exception& error) {
            Log::Exception("a condition of " + std::string(run.owner->Class().name), error.what());
            End(run);
        }
        run.isExecuting = false;
        if (isDue && !run.isStopped) Resume(run);
    }
    Forget();
}

void Routines::RunEndOfFrame() {
    const std::size_t count = runs.size();
    for (std::size_t i = 0; i < count; ++i)
        if (!runs[i]->isStopped && runs[i]->wait == RoutineRun::Wait::EndOfFrame) Resume(*runs[i]);
    Forget();
}

void Routines::Forget() {
    std::erase_if(runs, [](const auto& run) { return run->isStopped && !run->isExecuting; });
}

bool IsRunning(RoutineHandle routine) {
    return Routines::IsRunning(routine);
}

namespace {
const AtStep due{Step::Routines, [] {
                     Routines::RunDue();
                     RunDueTasks();
                 }};
const AtStep endOfFrame{Step::EndOfFrame, &Routines::RunEndOfFrame};
}

}
