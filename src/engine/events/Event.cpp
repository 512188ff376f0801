#include "engine/events/Event.h"

#include <algorithm>

namespace engine::detail {

HandlerList::~HandlerList() = default;

HandlerToken HandlerList::Add(SharedHandler handler, const Owner& listener) {
    static std::uint64_t last = 0;
    const HandlerToken token{++last};
    auto changed = std::make_shared<Entries>();
    if (entries) {
        changed->reserve(entries->size() + 1);
        std::ranges::copy_if(*entries, std::back_inserter(*changed), &Entry::IsAlive);
    }
    changed->push_back({std::move(handler), listener, token});
    entries = std::move(changed);
    return token;
}

void HandlerList::RemoveLast(const SharedHandler& handler) {
    if (entries)
        Remove(std::find_if(entries->rbegin(), entries->rend(),
                            [&](const Entry& entry) { return entry.handler == handler; }));
}

void HandlerList::Remove(HandlerToken token) {
    if (entries)
        Remove(std::find_if(entries->rbegin(), entries->rend(),
                            [&](const Entry& entry) { return entry.token == token; }));
}

void HandlerList::Remove(Entries::const_reverse_iterator entry) {
    if (entry == entries->rend()) return;
    auto changed = std::make_shared<Entries>(*entries);
    changed->erase(changed->begin() + (entries->rend() - entry - 1));
    entries = std::move(changed);
}

bool HandlerList::IsEmpty() const {
    return !entries || std::ranges::none_of(*entries, &Entry::IsAlive);
}

}
