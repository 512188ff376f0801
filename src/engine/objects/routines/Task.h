#pragma once
#include <concepts>
#include <coroutine>
#include <exception>
#include <functional>
#include <memory>
#include <optional>
#include <stdexcept>
#include <type_traits>
#include <utility>
#include <vector>

#include "engine/events/Ref.h"
#include "engine/objects/routines/Routine.h"
#include "engine/time/Threads.h"

namespace engine {

/// Goes on with the tasks whose delay is over or whose next frame has come.
void RunDueTasks();

namespace detail {

void ResumeAfter(double realSeconds, std::coroutine_handle<> waiter);
void ResumeNextFrame(std::coroutine_handle<> waiter);

struct Nothing {};
template <class T>
using Stored = std::conditional_t<std::is_void_v<T>, Nothing, T>;

/// Whoever waits for a result, and why it doesn't come.
struct Expectation {
    std::exception_ptr error;
    /// Each lets one task or routine go on.
    std::vector<std::function<void()>> waiters;
    bool wasAwaited = false;

    void Add(std::coroutine_handle<> task);
    void Add(Routine::Coroutine routine);
    void Finish();
    /// Logs an error that nobody awaited.
    ~Expectation();
};

/// A result that comes once.
template <class T>
struct Outcome : Expectation {
    std::optional<Stored<T>> value;

    bool IsDone() const { return value || error; }
};

template <class T>
struct OutcomeAwaiter {
    std::shared_ptr<Outcome<T>> outcome;

    bool await_ready() const noexcept { return outcome->IsDone(); }
    void await_suspend(std::coroutine_handle<> task) { outcome->Add(task); }
    void await_suspend(Routine::Coroutine routine) { outcome->Add(routine); }
    T await_resume() const {
        outcome->wasAwaited = true;
        if (outcome->error) std::rethrow_exception(outcome->error);
        if constexpr (!std::is_void_v<T>) return *outcome->value;
    }
};

}

/// A result that somebody delivers once and many can await, in the order in which they began to wait.
template <class T>
class OneShot {
public:
    /// Those who wait go on before this returns. A second delivery is ignored.
    void Set(detail::Stored<T> value = {}) {
        if (outcome->IsDone()) return;
        outcome->value = std::move(value);
        const auto kept = outcome;
        kept->Finish();
    }
    void Fail(std::exception_ptr error) {
        if (outcome->IsDone()) return;
        outcome->error = std::move(error);
        const auto kept = outcome;
        kept->Finish();
    }
    bool IsSet() const { return outcome->IsDone(); }
    auto operator co_await() const { return detail::OutcomeAwaiter<T>{outcome}; }

private:
    std::shared_ptr<detail::Outcome<T>> outcome = std::make_shared<detail::Outcome<T>>();
};

namespace detail {
template <class T>
struct TaskPromiseBase {
    std::shared_ptr<Outcome<T>> outcome = std::make_shared<Outcome<T>>();
    void return_value(T value) { outcome->value = std::move(value); }
};
template <>
struct TaskPromiseBase<void> {
    std::shared_ptr<Outcome<void>> outcome = std::make_shared<Outcome<void>>();
    void return_void() { outcome->value.emplace(); }
};
}

/// Real seconds, also while the game's time stands still: `co_await Delay(0.1)`.
struct Delay {
    explicit Delay(double realSeconds) : seconds(realSeconds) {}
    double seconds;
};

/// A sequence without an owner. It starts in the call, goes on on the main thread, survives scene changes,
/// and logs an exception that nobody awaits. It can be dropped, kept, copied and awaited by many.
template <class T = void>
class Task {
public:
    struct promise_type : detail::TaskPromiseBase<T> {
        promise_type() = default;
        template <class Object, class... Args>
            requires std::is_base_of_v<Referable, std::remove_cvref_t<Object>>
        promise_type(Object& object, Args&&...) : pin(const_cast<std::remove_const_t<Object>&>(object)) {}

        Task get_return_object() { return Task(this->outcome); }
        std::suspend_never initial_suspend() noexcept { return {}; }
        void unhandled_exception() { this->outcome->error = std::current_exception(); }

        struct Final {
            bool await_ready() noexcept { return false; }
            void await_suspend(std::coroutine_handle<promise_type> ended) noexcept {
                const auto outcome = ended.promise().outcome;
                ended.destroy();
                outcome->Finish();
            }
            void await_resume() noexcept {}
        };
        Final final_suspend() noexcept { return {}; }

        template <class Awaitable>
        auto&& await_transform(Awaitable&& awaitable) {
            return std::forward<Awaitable>(awaitable);
        }
        auto await_transform(Delay delay) {
            struct Awaiter {
                double seconds;
                bool await_ready() const noexcept { return seconds <= 0; }
                void await_suspend(std::coroutine_handle<> waiter) { detail::ResumeAfter(seconds, waiter); }
                void await_resume() const noexcept {}
            };
            return Awaiter{delay.seconds};
        }
        auto await_transform(NextFrameWait) {
            struct Awaiter {
                bool await_ready() const noexcept { return false; }
                void await_suspend(std::coroutine_handle<> waiter) { detail::ResumeNextFrame(waiter); }
                void await_resume() const noexcept {}
            };
            return Awaiter{};
        }

        Pin pin;
    };

    bool IsDone() const { return outcome->IsDone(); }
    /// The result of a finished task; throws what it threw.
    T Result() const { return detail::OutcomeAwaiter<T>{Awaited()}.await_resume(); }
    auto operator co_await() const { return detail::OutcomeAwaiter<T>{outcome}; }

private:
    explicit Task(std::shared_ptr<detail::Outcome<T>> outcome) : outcome(std::move(outcome)) {}
    std::shared_ptr<detail::Outcome<T>> Awaited() const {
        if (!outcome->IsDone()) throw std::logic_error("The task is still running");
        outcome->wasAwaited = true;
        return outcome;
    }
    std::shared_ptr<detail::Outcome<T>> outcome;
};

/// Runs work on another thread: `auto text = co_await Background([path] { return Read(path); });`
template <class F>
auto Background(F work) -> Task<std::invoke_result_t<F&>> {
    using T = std::invoke_result_t<F&>;
    OneShot<T> done;
    RunInBackground([work = std::move(work), done]() mutable {
        std::exception_ptr error;
        std::optional<detail::Stored<T>> value;
        try {
            if constexpr (std::is_void_v<T>) {
                work();
                value.emplace();
            } else {
                value = work();
            }
        } catch (...) {
            error = std::current_exception();
        }
        Post([done = std::move(done), value = std::move(value), error]() mutable {
            if (error) {
                done.Fail(error);
            } else {
                done.Set(std::move(*value));
            }
        });
    });
    if constexpr (std::is_void_v<T>) {
        co_await done;
    } else {
        co_return co_await done;
    }
}

}

template <class T, class First, class... Others>
struct std::coroutine_traits<engine::Task<T>, First, Others...> {
    static_assert(engine::detail::takesValues<First, Others...>,
                  "A task takes values, never references or views");
    using promise_type = typename engine::Task<T>::promise_type;
};
