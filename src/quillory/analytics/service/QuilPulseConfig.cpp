#include "quillory/analytics/service/QuilPulseConfig.h"

#include <algorithm>

#include "engine/text/Culture.h"
#include "engine/text/Numbers.h"
#include "quillory/base/developers/SDKDebug.h"
#include "quillory/base/device/MathUtils.h"

namespace Quillory::QuilPulsePackage {

void KeyValue::Fields(engine::FieldVisitor& field) {
    field("k", k);
    field("v", v);
}

void EventConfig::Fields(engine::FieldVisitor& field) {
    field("ev", ev);
    field("en", en);
    field("mts", mts);
    field("mp", mp);
    field("p", p);
    field("pr", pr);
}

std::string EventConfig::GetString(std::string_view key, std::string_view fallback) const {
    const auto found = std::ranges::find(pr, key, &KeyValue::k);
    return found == pr.end() ? std::string(fallback) : found->v;
}

int EventConfig::GetInt(std::string_view key, int fallback) const {
    return engine::ReadInteger<int>(GetString(key, {})).value_or(fallback);
}

float EventConfig::GetFloat(std::string_view key, float fallback) const {
    const auto found = std::ranges::find(pr, key, &KeyValue::k);
    return found == pr.end() ? fallback : MathUtils::ParseFloat(found->v, fallback);
}

bool EventConfig::GetBool(std::string_view key) const {
    std::string text = GetString(key, {});
    std::ranges::transform(text, text.begin(),
                           [](char c) { return c >= 'A' && c <= 'Z' ? c - 'A' + 'a' : c; });
    return text == "true" || text == "t" || text == "1";
}

std::optional<SendResult> EventConfig::WhyNot(double percentage) {
    if (!en)
        return eventThrottlingReached ? SendResult::FailedThrottleLimitsReached
                                      : SendResult::FailedEventDisabled;
    if (percentage > p) return SendResult::FailedEventPercentage;
    if (mts < 0) return {};
    if (!leftEvents) leftEvents = mts;
    if (*leftEvents <= 0) return SendResult::FailedEventTrackLimitsReached;
    return {};
}

void EventConfig::UpdateStats(double recordedAt, double now) {
    if (mts >= 0) leftEvents = leftEvents.value_or(mts) - 1;
    if (eventThrottlingEnabled) UpdateThrottling(recordedAt, now);
}

void EventConfig::UpdateThrottling(double recordedAt, double now) {
    lastEvents.push_back(recordedAt);
    while (!lastEvents.empty() && lastEvents.front() + eventThrottlingWindow < now) lastEvents.pop_front();
    if (std::ssize(lastEvents) < eventThrottlingThreshold) return;

    en = false;
    eventThrottlingReached = true;
    SDKDebug::Log(SDKDebug::ServiceName::QuilPulse,
                  "EventConfig::UpdateThrottling(QuilPulseEvent) - " + ev + " is banned for this session!");
}

void EventConfig::SetThrottlingParameters(int window, int threshold) {
    eventThrottlingEnabled = true;
    eventThrottlingWindow = window;
    eventThrottlingThreshold = threshold;
}

void QuilPulseConfig::Fields(engine::FieldVisitor& field) {
    field("country", country);
    field("trackingEndpoint", trackingEndpoint);
    field("defaultEventsEnabled", defaultEventsEnabled);
    field("customEventsEnabled", customEventsEnabled);
    field("maxSessionLength", maxSessionLength);
    field("value_schema", value_schema);
    field("platformId", platformId);
    field("timestamp", timestamp);
    field("eventThrottlingEnabled", eventThrottlingEnabled);
    field("eventThrottlingWindow", eventThrottlingWindow);
    field("eventThrottlingThreshold", eventThrottlingThreshold);
    field("defaultEvents", defaultEvents);
    field("customEvents", customEvents);
}

EventConfig* QuilPulseConfig::Find(std::string_view eventName) {
    for (std::vector<EventConfig>* events : {defaultEvents ? &*defaultEvents : nullptr, &customEvents}) {
        if (!events) continue;
        const auto found = std::ranges::find(*events, eventName, &EventConfig::ev);
        if (found != events->end()) return &*found;
    }
    return nullptr;
}

void QuilPulseConfig::UpdateEventThrottling() {
    if (!eventThrottlingEnabled) return;
    for (std::vector<EventConfig>* events : {&*defaultEvents, &customEvents})
        for (EventConfig& event : *events)
            event.SetThrottlingParameters(eventThrottlingWindow, eventThrottlingThreshold);
}

}
