#pragma once
#include <atomic>
#include <tuple>
#include <type_traits>
#include <utility>

#include "engine/events/Ref.h"

namespace engine {

/// Whose end silences a callable. Objects without lives of their own (services of the program) are `Forever`.
class Owner {
public:
    template <class T>
    Owner(T* object) : life(Ref<T>(object).Life()) {
        static_assert(std::is_polymorphic_v<T>,
                      "Only what has a life can own a callable; others pass Forever");
    }
    template <class T>
    Owner(const Ref<T>& object) : life(object.Life()) {}

    bool IsAlive() const { return forever || lives::IsAlive(life); }
    LifeNumber Life() const { return life; }

    static constexpr Owner ForeverOwner() { return Owner(); }

private:
    constexpr Owner() : forever(true) {}
    LifeNumber life = 0;
    bool forever = false;
};

inline constexpr Owner Forever = Owner::ForeverOwner();

namespace detail {

/// A callable and the owner of what it captured.
struct Handler {
    explicit Handler(Owner owner) : owner(owner) {}
    virtual ~Handler() = default;
    virtual bool IsSame(const Handler&) const { return false; }
    Owner owner;
    std::atomic<int> uses = 0;
};
template <class... Args>
struct HandlerOf : Handler {
    using Handler::Handler;
    virtual void Call(Args... args) = 0;
};

/// The handler that the copies of a callback share, or nothing. It knows nothing of arguments, so that what
/// it does is compiled once and not wherever a callback is made.
class SharedHandler {
public:
    SharedHandler() = default;
    /// Takes it over.
    explicit SharedHandler(Handler* handler);
    SharedHandler(const SharedHandler& other) : SharedHandler(other.handler) {}
    SharedHandler(SharedHandler&& other) noexcept : handler(std::exchange(other.handler, nullptr)) {}
    SharedHandler& operator=(SharedHandler other) noexcept;
    ~SharedHandler();

    /// Nothing once the owner is gone. Whoever calls it keeps it until it returns.
    SharedHandler ToCall() const;
    Handler* Get() const { return handler; }
    bool IsAlive() const { return handler && handler->owner.IsAlive(); }
    bool operator==(const SharedHandler& other) const;

private:
    mutable Handler* handler = nullptr;
};

}

/// A callable to call later, silent once its owner is gone: then a call only lets go of what it captured. It
/// may replace or remove itself while it runs.
template <class... Args>
class Callback {
public:
    Callback() = default;
    Callback(std::nullptr_t) {}

    /// Any callable and the owner of what it captured: `{this, [this] { Close(); }}`.
    template <class F>
        requires requires(F& callable, Args... args) { callable(args...); }
    Callback(Owner owner, F callable) : handler(new Free<F>(owner, std::move(callable))) {}

    /// A member function, with bound arguments before the given ones: `{this, &Tray::Select, 2}`.
    template <class Object, class Class, class... Parameters, class... Bound>
        requires std::is_base_of_v<Class, Object>
    Callback(Object* object, void (Class::*member)(Parameters...), Bound... bound)
        : handler(new Member<Class, void (Class::*)(Parameters...), Bound...>(OwnerOf(object), object, member,
                                                                              std::move(bound)...)) {}

    /// A function, or a lambda that captures nothing.
    Callback(void (*function)(Args...)) : Callback(Forever, function) {}
    Callback(Owner owner, void (*function)(Args...)) : handler(new Function(owner, function)) {}

    void operator()(Args... args) const {
        if (handler.Get()) Call(handler, args...);
    }

    explicit operator bool() const { return handler.IsAlive(); }
    /// The same function, the same member of the same object with the same bound arguments, or a copy of one
    /// callable.
    bool operator==(const Callback& other) const = default;

private:
    template <class...>
    friend class Event;

    static void Call(const detail::SharedHandler& handler, Args... args) {
        const auto running = handler.ToCall();
        if (auto* called = static_cast<detail::HandlerOf<Args...>*>(running.Get())) called->Call(args...);
    }

    template <class F>
    struct Free final : detail::HandlerOf<Args...> {
        Free(Owner owner, F callable) : detail::HandlerOf<Args...>(owner), callable(std::move(callable)) {}
        void Call(Args... args) override { callable(args...); }
        F callable;
    };

    struct Function final : detail::HandlerOf<Args...> {
        Function(Owner owner, void (*function)(Args...))
            : detail::HandlerOf<Args...>(owner), function(function) {}
        void Call(Args... args) override { function(args...); }
        bool IsSame(const detail::Handler& other) const override {
            auto* same = dynamic_cast<const Function*>(&other);
            return same && same->function == function;
        }
        void (*function)(Args...);
    };

    template <class Class, class Pointer, class... Bound>
    struct Member final : detail::HandlerOf<Args...> {
        Member(Owner owner, Class* object, Pointer member, Bound... bound)
            : detail::HandlerOf<Args...>(owner), object(object), member(member), bound(std::move(bound)...) {}
        void Call(Args... args) override {
            if constexpr (sizeof...(Bound) == 0) {
                (object->*member)(args...);
            } else {
                std::apply([&](auto&... first) { (object->*member)(first..., args...); }, bound);
            }
        }
        bool IsSame(const detail::Handler& other) const override {
            auto* same = dynamic_cast<const Member*>(&other);
            return same && same->object == object && same->member == member && same->bound == bound;
        }
        Class* object;
        Pointer member;
        std::tuple<Bound...> bound;
    };

    template <class Object>
    static Owner OwnerOf(Object* object) {
        if constexpr (std::is_polymorphic_v<Object>) {
            const Ref<Object> ref(object);
            return ref.Life() ? Owner(ref) : Forever;
        } else {
            return Forever;
        }
    }

    detail::SharedHandler handler;
};

using Action = Callback<>;

}
