#pragma once
#include <cstdint>
#include <deque>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/authored/Fields.h"
#include "quillory/analytics/service/SendResult.h"

namespace Quillory::QuilPulsePackage {

struct KeyValue {
    std::string k;
    std::string v;

    void Fields(engine::FieldVisitor& field);
};

/// Whether and how often an event of one name may be sent. Everything is counted within this run.
class EventConfig {
public:
    std::string ev;
    bool en = false;
    /// Most sends; below 0 there is no limit.
    int mts = 0;
    /// Most parameters; below 0 there is no limit.
    int mp = 0;
    /// The share of installs that send it: those whose sampling value is at most this.
    double p = 0;
    std::vector<KeyValue> pr;

    void Fields(engine::FieldVisitor& field);

    // --- the event's own settings, from `pr`
    std::string GetString(std::string_view key, std::string_view fallback) const;
    int GetInt(std::string_view key, int fallback) const;
    float GetFloat(std::string_view key, float fallback) const;
    bool GetBool(std::string_view key) const;

    /// Nothing when it may be sent, else the reason. `percentage` is the install's sampling value.
    std::optional<SendResult> WhyNot(double percentage);
    /// It is being sent. Both times are seconds on the service's clock.
    void UpdateStats(double recordedAt, double now);
    /// So many within `window` seconds ban the name for the rest of the run.
    void SetThrottlingParameters(int window, int threshold);

private:
    void UpdateThrottling(double recordedAt, double now);

    /// Nothing until it is first asked for.
    std::optional<int> leftEvents;
    bool eventThrottlingEnabled = false;
    bool eventThrottlingReached = false;
    double eventThrottlingWindow = 0;
    int eventThrottlingThreshold = 0;
    std::deque<double> lastEvents;
};

/// What the service wants to hear, and where. Keys and types are the server's.
struct QuilPulseConfig {
    std::string country;
    std::string trackingEndpoint;
    bool defaultEventsEnabled = false;
    bool customEventsEnabled = false;
    /// Seconds from its arrival on.
    double maxSessionLength = 0;
    std::string value_schema;
    int platformId = 0;
    /// The server's clock, in milliseconds.
    std::int64_t timestamp = 0;
    bool eventThrottlingEnabled = false;
    int eventThrottlingWindow = 0;
    int eventThrottlingThreshold = 0;
    std::optional<std::vector<EventConfig>> defaultEvents;
    std::vector<EventConfig> customEvents;

    void Fields(engine::FieldVisitor& field);

    bool IsUsable() const { return defaultEvents && !trackingEndpoint.empty(); }
    /// Nothing for a name that the service does not know.
    EventConfig* Find(std::string_view eventName);
    /// Hands the throttling on to every event.
    void UpdateEventThrottling();
};

}
