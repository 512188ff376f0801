#include "quillory/club/config/SubscriptionEventsConfig.h"

#include <algorithm>

namespace Quillory::Subscription {

namespace {

template <class T>
bool IsLeft(const T& quota, std::string_view name) {
    return quota.ev == name && quota.en && quota.mev > 0;
}

bool CanSendSubEvent(SubscriptionParentEvent& parent, std::string_view name) {
    if (name.empty()) return true;
    const auto found =
        std::ranges::find_if(parent.sev, [&](const auto& event) { return IsLeft(event, name); });
    if (found == parent.sev.end()) return false;
    --found->mev;
    return true;
}

}

bool SubscriptionEventsConfig::CanSendEvent(std::string_view event, std::string_view subEvent) {
    const auto found = std::ranges::find_if(trackedEvents, [&](SubscriptionParentEvent& parent) {
        return IsLeft(parent, event) && CanSendSubEvent(parent, subEvent);
    });
    if (found == trackedEvents.end()) return false;
    --found->mev;
    return true;
}

void SubscriptionEvent::Fields(engine::FieldVisitor& field) {
    field("ev", ev);
    field("en", en);
    field("mev", mev);
}

void SubscriptionParentEvent::Fields(engine::FieldVisitor& field) {
    field("ev", ev);
    field("en", en);
    field("mev", mev);
    field("sev", sev);
}

void SubscriptionEventsConfig::Fields(engine::FieldVisitor& field) {
    field("trackedEvents", trackedEvents);
}

}
