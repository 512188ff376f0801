#pragma once
#include <algorithm>
#include <cstdint>
#include <memory>
#include <vector>

#include "engine/events/Callback.h"

namespace engine {

/// Names one added callable, so that it can be removed again.
struct HandlerToken {
    std::uint64_t number = 0;
    static HandlerToken Next() {
        static std::uint64_t last = 0;
        return {++last};
    }
    bool operator==(const HandlerToken&) const = default;
};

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
        const HandlerToken token = HandlerToken::Next();
        auto changed = std::make_shared<List>();
        if (handlers) {
            changed->reserve(handlers->size() + 1);
            std::copy_if(handlers->begin(), handlers->end(), std::back_inserter(*changed),
                         [](const Entry& entry) { return entry.IsAlive(); });
        }
        changed->push_back({Callback<Args...>(std::forward<Parts>(parts)...), listener, token});
        handlers = std::move(changed);
        return token;
    }

    /// Removes the latest handler that was added with the same parts, if there is one.
    template <class... Parts>
    void Remove(Parts&&... parts) {
        const Callback<Args...> wanted(std::forward<Parts>(parts)...);
        RemoveLast([&](const Entry& entry) { return entry.callback == wanted; });
    }
    void Remove(HandlerToken token) {
        RemoveLast([&](const Entry& entry) { return entry.token == token; });
    }
    void Clear() { handlers.reset(); }

    void operator()(Args... args) const {
        const auto raised = handlers;
        if (!raised) return;
        for (const Entry& entry : *raised)
            if (entry.listener.IsAlive()) entry.callback(args...);
    }

    bool IsEmpty() const {
        return !handlers || std::none_of(handlers->begin(), handlers->end(),
                                         [](const Entry& entry) { return entry.IsAlive(); });
    }

private:
    struct Entry {
        Callback<Args...> callback;
        Owner listener;
        HandlerToken token;

        bool IsAlive() const { return listener.IsAlive() && callback; }
    };
    using List = std::vector<Entry>;

    template <class Test>
    void RemoveLast(Test test) {
        if (!handlers) return;
        const auto found = std::find_if(handlers->rbegin(), handlers->rend(), test);
        if (found == handlers->rend()) return;
        auto changed = std::make_shared<List>(*handlers);
        changed->erase(changed->begin() + (handlers->rend() - found - 1));
        handlers = std::move(changed);
    }

    std::shared_ptr<const List> handlers;
};

}
