#pragma once
#include <concepts>
#include <functional>
#include <memory>
#include <tuple>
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

/// A callable to call later, silent once its owner is gone: then a call only lets go of what it captured. It
/// may replace or remove itself while it runs.
template <class... Args>
class Callback {
public:
    Callback() = default;
    Callback(std::nullptr_t) {}

    /// Any callable and the owner of what it captured: `{this, [this] { Close(); }}`.
    template <class F>
        requires std::invocable<F&, Args...>
    Callback(Owner owner, F callable) : handler(std::make_shared<Free<F>>(owner, std::move(callable))) {}

    /// A member function, with bound arguments before the given ones: `{this, &Tray::Select, 2}`.
    template <class Object, class Class, class... Parameters, class... Bound>
        requires std::derived_from<Object, Class>
    Callback(Object* object, void (Class::*member)(Parameters...), Bound... bound)
        : handler(std::make_shared<Member<Class, void (Class::*)(Parameters...), Bound...>>(
              OwnerOf(object), static_cast<Class*>(object), member, std::move(bound)...)) {}

    /// A function, or a lambda that captures nothing.
    Callback(void (*function)(Args...))
        : handler(std::make_shared<Free<void (*)(Args...)>>(Forever, function)) {}

    void operator()(Args... args) const {
        // The copy keeps the callable until it returns.
        const auto running = handler;
        if (!running) return;
        if (running->owner.IsAlive()) {
            running->Call(args...);
        } else {
            handler.reset();
        }
    }

    explicit operator bool() const { return handler && handler->owner.IsAlive(); }
    /// The same member of the same object with the same bound arguments, or a copy of one callable.
    bool operator==(const Callback& other) const {
        return handler == other.handler || (handler && other.handler && handler->IsSame(*other.handler));
    }

private:
    struct Handler {
        explicit Handler(Owner owner) : owner(owner) {}
        virtual ~Handler() = default;
        virtual void Call(Args... args) = 0;
        virtual bool IsSame(const Handler&) const { return false; }
        Owner owner;
    };

    template <class F>
    struct Free final : Handler {
        Free(Owner owner, F callable) : Handler(owner), callable(std::move(callable)) {}
        void Call(Args... args) override { std::invoke(callable, args...); }
        bool IsSame(const Handler& other) const override {
            if constexpr (std::is_pointer_v<F>) {
                auto* same = dynamic_cast<const Free*>(&other);
                return same && same->callable == callable;
            }
            return false;
        }
        F callable;
    };

    template <class Class, class Pointer, class... Bound>
    struct Member final : Handler {
        Member(Owner owner, Class* object, Pointer member, Bound... bound)
            : Handler(owner), object(object), member(member), bound(std::move(bound)...) {}
        void Call(Args... args) override {
            std::apply([&](auto&... first) { (object->*member)(first..., args...); }, bound);
        }
        bool IsSame(const Handler& other) const override {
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

    mutable std::shared_ptr<Handler> handler;
};

using Action = Callback<>;

}
