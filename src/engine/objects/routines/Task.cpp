#include "engine/objects/routines/Task.h"

#include "engine/log/Log.h"
#include "engine/time/Time.h"

namespace engine {

namespace {

struct Waiting {
    std::coroutine_handle<> waiter;
    double due;
    std::uint64_t notBefore;
};
std::vector<Waiting>& AllWaiting() {
    static auto* waiting = new std::vector<Waiting>;  // tasks may start before `main`
    return *waiting;
}

}

void RunDueTasks() {
    auto& all = AllWaiting();
    std::vector<Waiting> due;
    std::erase_if(all, [&](const Waiting& waiting) {
        if (Time::Frame() < waiting.notBefore || Time::RealNow() + 1e-6 < waiting.due) return false;
        due.push_back(waiting);
        return true;
    });
    for (const Waiting& waiting : due) waiting.waiter.resume();
}

namespace detail {

void Expectation::Add(std::coroutine_handle<> task) {
    waiters.emplace_back([task] { task.resume(); });
}

void Expectation::Add(Routine::Coroutine routine) {
    waiters.emplace_back(routine.promise().WaitForCall());
}

void Expectation::Finish() {
    for (const auto& goOn : std::exchange(waiters, {})) goOn();
}

Expectation::~Expectation() {
    if (error && !wasAwaited) Guarded("a task that nobody awaited", [&] { std::rethrow_exception(error); });
}

void ResumeAfter(double realSeconds, std::coroutine_handle<> waiter) {
    AllWaiting().push_back({waiter, Time::RealNow() + realSeconds, 0});
}

void ResumeNextFrame(std::coroutine_handle<> waiter) {
    AllWaiting().push_back({waiter, 0, Time::Frame() + 1});
}

}

}
