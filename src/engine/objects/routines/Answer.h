#pragma once
#include <optional>
#include <tuple>

#include "engine/events/Event.h"
#include "engine/objects/routines/Task.h"

namespace engine {

namespace detail {

/// What a call brings: whether it came, its argument, or all its arguments.
template <class... Args>
struct CallResult {
    using Type = std::optional<std::tuple<std::decay_t<Args>...>>;
};
template <class Arg>
struct CallResult<Arg> {
    using Type = std::optional<std::decay_t<Arg>>;
};
template <>
struct CallResult<> {
    using Type = bool;
};

/// Lives until the call has come or nobody waits for it any more.
template <class T>
struct ExpectedCall final : Outcome<T>, Referable {
    void Deliver(T result) {
        if (this->IsDone()) return;
        EndLife();
        this->value.emplace(std::move(result));
        this->Finish();
    }
};

/// Shared by the copies of one callback. When the last of them goes uncalled, the wait is over.
template <class T>
class Caller {
public:
    explicit Caller(const std::shared_ptr<ExpectedCall<T>>& expected) : expected(expected) {}
    Caller(const Caller&) = delete;
    Caller& operator=(const Caller&) = delete;
    ~Caller() {
        // On whatever thread and in the middle of whatever list: the one who waits goes on at a better time.
        if (!expected.expired())
            Post([expected = expected] {
                if (const auto kept = expected.lock()) kept->Deliver({});
            });
    }

    void Call(T result) const {
        if (const auto kept = expected.lock()) kept->Deliver(std::move(result));
    }

private:
    std::weak_ptr<ExpectedCall<T>> expected;
};

}

/// A callback that a routine or task waits for:
///
///     Answer<> landed;
///     kap.FlyTo(cell, landed);
///     co_await landed;
///
/// Whoever waits goes on inside the call, before the caller does. Only the first call counts, also when it
/// comes before the wait. `co_await` gives true, for an `Answer<int>` an optional number; it gives false or
/// nothing, in the next frame, when nobody holds the callback any more: its holder was destroyed, or forgot
/// it.
template <class... Args>
class Answer {
public:
    using Result = typename detail::CallResult<Args...>::Type;

    Answer() = default;
    Answer(const Answer&) = delete;
    Answer& operator=(const Answer&) = delete;

    operator Callback<Args...>() const {
        return {expected.get(), [caller = caller](Args... args) {
                    if constexpr (sizeof...(Args) == 0) {
                        caller->Call(true);
                    } else {
                        caller->Call(Result(std::in_place, args...));
                    }
                }};
    }

    /// From here on only others hold the callback.
    auto operator co_await() {
        caller.reset();
        return detail::OutcomeAwaiter<Result>{expected};
    }

private:
    using Expected = detail::ExpectedCall<Result>;
    std::shared_ptr<Expected> expected = std::make_shared<Expected>();
    std::shared_ptr<detail::Caller<Result>> caller = std::make_shared<detail::Caller<Result>>(expected);
};

/// Waits for the next raise: `co_await button->OnClick`. It gives what an `Answer` gives.
template <class... Args>
auto operator co_await(Event<Args...>& event) {
    Answer<Args...> raised;
    event.Add(raised);
    return raised.operator co_await();
}

}
