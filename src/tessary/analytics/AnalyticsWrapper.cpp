#include "tessary/analytics/AnalyticsWrapper.h"

#include <array>
#include <cmath>
#include <cstdio>

#include "engine/log/Log.h"
#include "engine/text/Numbers.h"
#include "engine/text/Placeholders.h"
#include "quillory/base/analytics/QuilPulse.h"
#include "quillory/base/devtools/DebugConsole.h"
#include "quillory/base/saved_data/SavedData.h"

namespace Tessary::Analytics {

using Quillory::QuilPulse;
using Quillory::SavedData;

namespace {

struct PlaytimeGroup {
    int threshold;
    int step;
};
/// Seconds; the largest threshold first.
constexpr std::array<PlaytimeGroup, 5> PlaytimeGroups{
    {{18000, 3600}, {3600, 900}, {1500, 300}, {300, 60}, {30, 30}}};

std::string OnceKey(std::string_view category, std::string_view action, std::string_view customKey) {
    std::string key = "TrackedEvent_";
    if (!customKey.empty()) return key.append(customKey);
    return key.append(category).append("_").append(action);
}

std::string Joined(const char* format, int first, int second, int third = 0) {
    char text[48];
    std::snprintf(text, sizeof text, format, first, second, third);
    return text;
}

}

void AnalyticsWrapper::TrackEvent(std::string_view eventName, std::string_view category,
                                  std::string_view action, std::string_view label,
                                  std::optional<double> value) {
    if (Quillory::DebugConsole::console_open) {
        const std::string number = value ? engine::NumberText(*value) : "";
        engine::Log::Info(engine::FillIn("TRACKED EVENT: {0} | {1} | {2} | {3} | {4}",
                                         {eventName, category, action, label, number}));
    }
    QuilPulse::TrackEvent({.eventName = std::string(eventName),
                           .category = std::string(category),
                           .action = std::string(action),
                           .label = std::string(label),
                           .value = value});
}

bool AnalyticsWrapper::TrackEventOnce(std::string_view eventName, std::string_view category,
                                      std::string_view action, const OnceDetails& details) {
    const std::string key = OnceKey(category, action, details.customKey);
    if (SavedData::GetInt(key, 0) != 0) return false;
    TrackEvent(eventName, category, action, details.label, details.value);
    SavedData::SetInt(key, 1);
    return true;
}

void AnalyticsWrapper::TrackPageView(std::string_view sceneName) {
    QuilPulse::TrackPageView(std::string(sceneName));
}

void AnalyticsWrapper::TrackGameplayTimeGroupEvent(std::string_view eventName, std::string_view category,
                                                   std::string_view action) {
    TrackEvent(eventName, category, action, GetGameplayTimeGroup(), GetGameplayTimeTrunc());
}

bool AnalyticsWrapper::TrackGameplayTimeGroupEventOnce(std::string_view eventName, std::string_view category,
                                                       std::string_view action, std::string_view customKey) {
    return TrackEventOnce(
        eventName, category, action,
        {.label = GetGameplayTimeGroup(), .value = GetGameplayTimeTrunc(), .customKey = customKey});
}

void AnalyticsWrapper::TrackGameplayMinuteTimeGroupEvent(std::string_view eventName,
                                                         std::string_view category, std::string_view action) {
    TrackEvent(eventName, category, action, GetMinuteGroupString(SavedData::total_play_time));
}

bool AnalyticsWrapper::TrackGameplayMinuteTimeGroupEventOnce(std::string_view eventName,
                                                             std::string_view category,
                                                             std::string_view action,
                                                             std::string_view customKey) {
    return TrackEventOnce(
        eventName, category, action,
        {.label = GetMinuteGroupString(SavedData::total_play_time), .customKey = customKey});
}

std::optional<double> AnalyticsWrapper::GetGameplayTimeTrunc() {
    return std::trunc(SavedData::total_play_time);
}

std::string AnalyticsWrapper::GetGameplayTimeGroup() {
    return GetTimeGroupString(SavedData::total_play_time);
}

double AnalyticsWrapper::GetTimeGroup(double seconds) {
    for (const PlaytimeGroup& group : PlaytimeGroups)
        if (group.threshold <= seconds)
            return group.threshold + group.step * std::floor((seconds - group.threshold) / group.step);
    return 0;
}

std::string AnalyticsWrapper::GetTimeGroupString(double seconds) {
    const auto group = static_cast<long long>(GetTimeGroup(seconds));
    return Joined("%02d:%02d:%02d", static_cast<int>(group / 3600 % 24), static_cast<int>(group / 60 % 60),
                  static_cast<int>(group % 60));
}

std::string AnalyticsWrapper::GetMinuteGroupString(double seconds) {
    const int minute = static_cast<int>(seconds) / 60 + 1;
    return Joined("%02d:%02d", minute / 60, minute % 60);
}

double AnalyticsWrapper::GetNextTimeGroup(double group) {
    PlaytimeGroup reached = PlaytimeGroups.back();
    for (const PlaytimeGroup& larger : PlaytimeGroups) {
        if (larger.threshold > group) continue;
        reached = larger;
        break;
    }
    if (group < reached.threshold) return reached.threshold;
    return reached.threshold + reached.step * (std::floor((group - reached.threshold) / reached.step) + 1);
}

}
