#pragma once
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "quillory/base/ads/ImpressionData.h"

namespace Quillory {

struct AdLocation;
class IOnTrackAdImpressionEvent;
class IOnTrackAdDayImpressionEvents;

/// An ad that a player sees now.
struct AdImpression {
    std::string ad_network_title;
    std::string ad_type;
    /// Of all that ever happened with this player's ads.
    std::string ad_impression_count;
    /// Of the place where it shows.
    std::string keyword;
    /// Nothing where nobody knows what it earned.
    const ImpressionData* impression_data = nullptr;
};

/// Counts what happens with ads in a player's life, and tells the trackers which ones the player sees. They
/// put themselves into the lists at load time.
class AnalyticsHelper {
public:
    /// Flags: a mask of them says who is told.
    enum Trackers { firebase = 1, singular = 2, quilpulse = 4 };
    static constexpr int ALL_TRACKERS = firebase | singular | quilpulse;

    static inline std::vector<std::shared_ptr<IOnTrackAdImpressionEvent>> onTrackAdImpressionEvents;
    static inline std::vector<std::shared_ptr<IOnTrackAdDayImpressionEvents>> onTrackAdDayImpressionEvents;

    /// Counts every ad event of every run under this key.
    static constexpr std::string_view TOTAL_ADS_SHOWED_SAVE_KEY = "total_ads_finished";
    static void IncreaseAdImpressionCounter();

    /// Adds the count and the place's keyword to what a network reports. Only a "show" counts, and never that
    /// of a panel. A tracker that fails ends it quietly.
    static void TrackAdImpressions(std::string_view ad_event_type, const AdLocation* ad_location,
                                   AdImpression impression, int trackers);
    static void TrackAdImpressionEvent(const AdImpression& impression, int trackers);
    static void TrackAdDayImpressionEvents(const AdImpression& impression, int trackers);

    /// The ads that fill the screen and move.
    static bool CheckAdType(std::string_view ad_type);
    /// What stands between a URL and one more parameter.
    static std::string_view GetStartOfQueryParameter(std::string_view url);
};

class IOnTrackAdImpressionEvent {
public:
    virtual ~IOnTrackAdImpressionEvent() = default;
    /// Its one flag.
    virtual AnalyticsHelper::Trackers GetTracker() const = 0;
    virtual void TrackAdImpressionEvent(const AdImpression& impression) = 0;
};

class IOnTrackAdDayImpressionEvents {
public:
    virtual ~IOnTrackAdDayImpressionEvents() = default;
    virtual AnalyticsHelper::Trackers GetTracker() const = 0;
    /// 0 in the first 24 hours after the first launch.
    virtual void TrackAdDayImpressionEvents(int days_since_install, const AdImpression& impression) = 0;
};

}
