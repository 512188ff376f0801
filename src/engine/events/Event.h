#pragma once
#include <cstdint>
#include <memory>
#include <vector>

#include "engine/events/Callback.h"

namespace engine {

/// Names one added callable, so that it can be removed again.
struct HandlerToken {
    std::uint64_t number = 0;
    bool operator==(const HandlerToken&) const = default;
};

namespace detail {

/// What events have in common, whatever they tell.
class HandlerList {
public:
    struct Entry {
        SharedHandler handler;
        Owner listener;
        HandlerToken token;

        bool IsAlive() const { return listener.IsAlive() && handler.IsAlive(); }
    };
    using Entries = std::vector<Entry>;

    ~HandlerList();

    HandlerToken Add(SharedHandler handler, const Owner& listener);
    void RemoveLast(const SharedHandler& handler);
    void Remove(HandlerToken token);
    void Clear() { entries.reset(); }
    bool IsEmpty() const;
    /// As it stands now; a change makes another one. May be nothing.
    std::shared_ptr<const Entries> Now() const { return entries; }

private:
    void Remove(Entries::const_reverse_iterator entry);

    std::shared_ptr<const Entries> entries;
};

}

/// A list of handlers, called in the order they were added. A raise calls the list as it stood at its start:
/// a handler removed meanwhile is still called, one whose owner is gone is not. An exception ends the raise
/// and reaches the raiser.
template <class... Args>
class Event {
public:
    /// Takes everything a `Callback` can be made of: `Add(this, &Tray::Close)`, `Add(this, [this] { ... })`.
    /// Adding twice calls twice.
    template <class... Parts>
    HandlerToken Add(Parts&&... parts) {
        return AddFor(Forever, std::forward<Parts>(parts)...);
    }
    /// The same, but silent from the end of `listener` on as well. See `Component::Listen`.
    template <class... Parts>
    HandlerToken AddFor(const Owner& listener, Parts&&... parts) {
        return handlers.Add(Callback<Args...>(std::forward<Parts>(parts)...).handler, listener);
    }

    /// Removes the latest handler that was added with the same parts, if there is one.
    template <class... Parts>
    void Remove(Parts&&... parts) {
        handlers.RemoveLast(Callback<Args...>(std::forward<Parts>(parts)...).handler);
    }
    void Remove(HandlerToken token) { handlers.Remove(token); }
    void Clear() { handlers.Clear(); }

    void operator()(Args... args) const {
        const auto raised = handlers.Now();
        if (!raised) return;
        for (const auto& entry : *raised)
            if (entry.listener.IsAlive()) Callback<Args...>::Call(entry.handler, args...);
    }

    bool IsEmpty() const { return handlers.IsEmpty(); }

private:
    detail::HandlerList handlers;
};

}
