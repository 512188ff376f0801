#pragma once
#include <optional>
#include <string>
#include <string_view>

namespace Tessary::Analytics {

/// Sends what the game reports to the publisher's analytics. An event has a name, a category, and perhaps an
/// action, a label and a value.
class AnalyticsWrapper {
public:
    static void TrackEvent(std::string_view eventName, std::string_view category, std::string_view action,
                           std::string_view label = {}, std::optional<double> value = {});
    struct OnceDetails {
        std::string_view label = {};
        std::optional<double> value = {};
        /// Under which it is remembered, in place of category and action.
        std::string_view customKey = {};
    };
    /// At most once on a device. True when it was sent now.
    static bool TrackEventOnce(std::string_view eventName, std::string_view category, std::string_view action,
                               const OnceDetails& details);
    static void TrackPageView(std::string_view sceneName);

    // With the total play time, as a group for the label and in whole seconds for the value.
    static void TrackGameplayTimeGroupEvent(std::string_view eventName, std::string_view category,
                                            std::string_view action);
    static bool TrackGameplayTimeGroupEventOnce(std::string_view eventName, std::string_view category,
                                                std::string_view action, std::string_view customKey = {});
    // With the minute of play as the label.
    static void TrackGameplayMinuteTimeGroupEvent(std::string_view eventName, std::string_view category,
                                                  std::string_view action);
    static bool TrackGameplayMinuteTimeGroupEventOnce(std::string_view eventName, std::string_view category,
                                                      std::string_view action,
                                                      std::string_view customKey = {});

    static std::optional<double> GetGameplayTimeTrunc();
    static std::string GetGameplayTimeGroup();

    /// Where the group of a play time begins; groups grow with the time. Seconds.
    static double GetTimeGroup(double seconds);
    /// The same as hours, minutes and seconds; whole days are dropped.
    static std::string GetTimeGroupString(double seconds);
    /// Hours and minutes, where the first minute is 1.
    static std::string GetMinuteGroupString(double seconds);
    /// The next beginning of a group after one.
    static double GetNextTimeGroup(double group);
};

}
