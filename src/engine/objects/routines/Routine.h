#pragma once
#include <concepts>
#include <coroutine>
#include <cstdint>
#include <exception>
#include <functional>
#include <memory>
#include <ranges>
#include <type_traits>
#include <utility>

#include "engine/events/Ref.h"

namespace engine {

class Component;
struct RoutineRun;

/// A running routine, or nothing. It stays set after the routine's end until its holder clears it.
class RoutineHandle {
public:
    explicit operator bool() const { return number != 0; }
    bool operator==(const RoutineHandle&) const = default;

private:
    friend class Routines;
    std::uint64_t number = 0;
};
bool IsRunning(RoutineHandle routine);

struct NextFrameWait {};
struct EndOfFrameWait {};
struct SecondsWait {
    double seconds;
};
struct UntilWait {
    std::function<bool()> condition;
};

/// Goes on in the following frame.
inline constexpr NextFrameWait NextFrame;
/// Goes on when this frame has been drawn.
inline constexpr EndOfFrameWait EndOfFrame;
/// Scaled time. A wait of 0 seconds does not wait.
inline SecondsWait Seconds(double seconds) {
    return {seconds};
}
/// Tested once a frame, for the first time after this frame's updates.
inline UntilWait Until(std::function<bool()> condition) {
    return {std::move(condition)};
}

/// Lets a routine go on that waits for something from outside, such as a call. Harmless once it went on or
/// ended.
class RoutineWaker {
public:
    void operator()() const;

private:
    friend class Routines;
    std::uint64_t routine = 0;
    std::uint64_t wait = 0;
};

/// A sequence in time that belongs to a component. It takes values, never references, and ends without
/// calling back when it is stopped, its component disabled or its object switched off. It waits for
///
///     co_await Seconds(0.5f);                  // and NextFrame, EndOfFrame, Until(condition)
///     co_await enemy->Attack();                // another routine, whose exception it receives
///     co_await Tween::Scale(*egg, vec3(1), 0.3f);
///     co_await skeleton->Animations().Play("hatch");
///     co_await button->OnClick;                // the event's next raise
///     const Config config = co_await loading;  // a task
///
/// and for callbacks, see `Answer`. A wait also ends, a little later, when what it waits for can no longer
/// happen: because the enemy was destroyed, the tween cancelled, the animation replaced.
class [[nodiscard]] Routine {
public:
    struct promise_type;
    using Coroutine = std::coroutine_handle<promise_type>;

    Routine(Routine&& other) noexcept
        : coroutine(std::exchange(other.coroutine, nullptr)), kept(std::move(other.kept)) {}
    Routine& operator=(Routine&&) = delete;
    ~Routine();

    /// Keeps what the routine runs on, such as its closure, until it has ended.
    void Keep(std::shared_ptr<void> what) { kept = std::move(what); }

private:
    friend class Routines;
    friend struct promise_type;
    explicit Routine(Coroutine coroutine) : coroutine(coroutine) {}

    Coroutine coroutine;
    std::shared_ptr<void> kept;
};

struct Routine::promise_type {
    promise_type() = default;
    /// A routine that is a member function keeps the memory of its object.
    template <class Object, class... Args>
        requires std::is_base_of_v<Referable, std::remove_cvref_t<Object>>
    promise_type(Object& object, Args&&...)
        : pin(const_cast<std::remove_const_t<Object>&>(object)), object(object.Life()) {}

    Routine get_return_object() { return Routine(Coroutine::from_promise(*this)); }
    std::suspend_always initial_suspend() noexcept { return {}; }
    void return_void() {}
    void unhandled_exception() { error = std::current_exception(); }

    struct Final {
        bool await_ready() noexcept { return false; }
        std::coroutine_handle<> await_suspend(Coroutine ended) noexcept;
        void await_resume() noexcept {}
    };
    Final final_suspend() noexcept { return {}; }

    /// One wait, as the scheduler keeps it.
    template <class Wait>
    struct Awaiter {
        Wait wait;
        bool await_ready() const noexcept {
            if constexpr (std::is_same_v<Wait, SecondsWait>) return wait.seconds <= 0;
            return false;
        }
        void await_suspend(Coroutine coroutine) { Suspend(*coroutine.promise().run, std::move(wait)); }
        void await_resume() const noexcept {}
    };
    Awaiter<NextFrameWait> await_transform(NextFrameWait wait) { return {wait}; }
    Awaiter<EndOfFrameWait> await_transform(EndOfFrameWait wait) { return {wait}; }
    Awaiter<SecondsWait> await_transform(SecondsWait wait) { return {wait}; }
    Awaiter<UntilWait> await_transform(UntilWait wait) { return {std::move(wait)}; }

    struct Nested {
        Routine routine;
        bool await_ready() const noexcept { return false; }
        std::coroutine_handle<> await_suspend(Coroutine outer) noexcept;
        void await_resume() const;
    };
    Nested await_transform(Routine routine) { return {std::move(routine)}; }

    /// What a task can wait for, too.
    template <class Awaitable>
    auto&& await_transform(Awaitable&& awaitable) {
        return std::forward<Awaitable>(awaitable);
    }
    /// For such awaitables: the routine waits until the waker is called, which may not be before they return.
    RoutineWaker WaitForCall();

    static void Suspend(RoutineRun& run, NextFrameWait);
    static void Suspend(RoutineRun& run, EndOfFrameWait);
    static void Suspend(RoutineRun& run, SecondsWait wait);
    static void Suspend(RoutineRun& run, UntilWait wait);

    Pin pin;
    /// Whose member it is, 0 for nobody's.
    LifeNumber object = 0;
    RoutineRun* run = nullptr;
    Coroutine outer;
    std::exception_ptr error;
};

namespace detail {

/// What a coroutine may take: it goes on when its call has returned, and a reference or a view would then
/// lead to what is gone.
template <class T>
constexpr bool isValue = !std::is_reference_v<T> && !std::ranges::enable_borrowed_range<std::remove_cv_t<T>>;

/// What may come first, too: the object or closure whose member it is. No list and no text is one.
template <class T>
constexpr bool isOwner = std::is_class_v<std::remove_cvref_t<T>> && !requires(T& object) { object.begin(); };

template <class First, class... Others>
constexpr bool takesValues = (isValue<First> || isOwner<First>) && (isValue<Others> && ...);

}

}

template <class First, class... Others>
struct std::coroutine_traits<engine::Routine, First, Others...> {
    static_assert(engine::detail::takesValues<First, Others...>,
                  "A routine takes values, never references or views");
    using promise_type = engine::Routine::promise_type;
};
