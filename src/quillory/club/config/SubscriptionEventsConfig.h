#pragma once
#include <string>
#include <string_view>
#include <vector>

#include "engine/authored/Fields.h"

namespace Quillory::Subscription {

struct SubscriptionEvent {
    std::string ev;
    bool en = false;
    /// How often it may still be sent in this run.
    int mev = 0;
    void Fields(engine::FieldVisitor& field);
};

struct SubscriptionParentEvent {
    std::string ev;
    bool en = false;
    int mev = 0;
    std::vector<SubscriptionEvent> sev;
    void Fields(engine::FieldVisitor& field);
};

/// Which events of the club the phone's own analytics get, and how many of each.
struct SubscriptionEventsConfig {
    std::vector<SubscriptionParentEvent> trackedEvents;

    /// Counts what it allows. An event without a `subEvent` counts for itself alone.
    bool CanSendEvent(std::string_view event, std::string_view subEvent);
    void Fields(engine::FieldVisitor& field);
};

}
