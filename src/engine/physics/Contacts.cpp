#include "engine/physics/Contacts.h"

#include <algorithm>

#include "engine/log/Log.h"
#include "engine/physics/Collider2D.h"
#include "engine/physics/Flatland.h"
#include "engine/time/Steps.h"

namespace engine {

namespace {

using Pair = std::pair<LifeNumber, LifeNumber>;

/// The pairs that touched in the last frame, sorted.
std::vector<Pair>& Known() {
    static auto* known = new std::vector<Pair>;
    return *known;
}

Pair PairOf(const Collider2D& a, const Collider2D& b) {
    return std::minmax(a.Life(), b.Life());
}

const AtStep registered{Step::Contacts, &Contacts::TellAll};

}

void Contacts::TellAll() {
    struct Meeting {
        Ref<Collider2D> a, b;
        bool hasBegun;
    };
    const auto pairs = Flatland::Pairs();
    std::vector<Meeting> meetings;
    std::vector<Pair> touching;
    meetings.reserve(pairs.size());
    touching.reserve(pairs.size());
    for (const auto& [a, b] : pairs) {
        const Pair pair = PairOf(*a, *b);
        meetings.push_back({a, b, !std::binary_search(Known().begin(), Known().end(), pair)});
        touching.push_back(pair);
    }
    std::sort(touching.begin(), touching.end());
    Known() = std::move(touching);

    // Handlers may switch off, move or destroy anybody.
    const auto counts = [](const Ref<Collider2D>& side) {
        return side && side->IsRunning() && !side->Object().IsDoomed();
    };
    Listeners listeners;
    for (const Meeting& meeting : meetings) {
        if (!counts(meeting.a) || !counts(meeting.b)) continue;
        Tell(*meeting.a, *meeting.b, meeting.hasBegun, listeners);
        if (meeting.a && meeting.b) Tell(*meeting.b, *meeting.a, meeting.hasBegun, listeners);
    }
}

void Contacts::Tell(Collider2D& collider, Collider2D& other, bool hasBegun, Listeners& listeners) {
    const Contact contact{collider, other, !collider.isTrigger && !other.isTrigger};
    const auto& components = collider.Object().Components();
    listeners.assign(components.begin(), components.end());
    for (const Ref<Component>& listener : listeners) {
        if (!contact.own || !contact.other) return;
        if (!listener || !listener->IsRunning()) continue;
        Guarded(listener->Class().name, [&] {
            if (hasBegun) {
                listener->OnContactBegan(contact);
            } else {
                listener->OnContactStayed(contact);
            }
        });
    }
}

void Contacts::Forget(const Collider2D& collider) {
    std::erase_if(Known(), [life = collider.Life()](const Pair& pair) {
        return pair.first == life || pair.second == life;
    });
}

}
