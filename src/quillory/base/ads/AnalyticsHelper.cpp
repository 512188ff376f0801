#include "quillory/base/ads/AnalyticsHelper.h"

#include <algorithm>
#include <limits>

#include "engine/text/DateTime.h"
#include "engine/text/Numbers.h"
#include "quillory/base/ads/AdServices.h"
#include "quillory/base/saved_data/Saved.h"

namespace Quillory {

namespace {

/// What is no number any more begins again: no ad may fail because of it.
Saved<int> adImpressions{std::string(AnalyticsHelper::TOTAL_ADS_SHOWED_SAVE_KEY)};

}

void AnalyticsHelper::IncreaseAdImpressionCounter() {
    constexpr int Most = std::numeric_limits<int>::max();
    adImpressions = std::min(adImpressions.Get(), Most - 1) + 1;
}

void AnalyticsHelper::TrackAdImpressions(std::string_view ad_event_type, const AdLocation* ad_location,
                                         AdImpression impression, int trackers) {
    if (ad_event_type != AdService::EVENT_SHOW || impression.ad_type == AdData::TYPE_PANEL || !ad_location)
        return;
    impression.ad_impression_count = std::to_string(adImpressions);
    impression.keyword = ad_location->keyword.keyword;
    try {
        TrackAdImpressionEvent(impression, trackers);
        TrackAdDayImpressionEvents(impression, trackers);
    } catch (const std::exception&) {
        // Ads go on, whatever becomes of a tracker.
    }
}

void AnalyticsHelper::TrackAdImpressionEvent(const AdImpression& impression, int trackers) {
    for (const auto& tracker : onTrackAdImpressionEvents) {
        const Trackers flag = tracker->GetTracker();
        if ((flag & ~trackers) == 0) tracker->TrackAdImpressionEvent(impression);
        if (flag == quilpulse && CheckAdType(impression.ad_type)) AdServices::InvokeImpressionEvent();
    }
}

void AnalyticsHelper::TrackAdDayImpressionEvents(const AdImpression& impression, int trackers) {
    if (SavedData::first_launch_timestamp <= 0) return;
    constexpr double SecondsOfDay = 86400;
    const double now = engine::DateTime::UtcNow().ToUnix();
    const int days = engine::WholeNumber((now - SavedData::first_launch_timestamp) / SecondsOfDay);
    if (days < 0) return;

    for (const auto& tracker : onTrackAdDayImpressionEvents)
        if ((tracker->GetTracker() & ~trackers) == 0) tracker->TrackAdDayImpressionEvents(days, impression);
}

bool AnalyticsHelper::CheckAdType(std::string_view ad_type) {
    return ad_type == AdData::TYPE_INTERSTITIAL || ad_type == AdData::TYPE_INTERSTITIAL_VIDEO ||
           ad_type == AdData::TYPE_VIDEO || ad_type == AdData::TYPE_PLAYABLE;
}

std::string_view AnalyticsHelper::GetStartOfQueryParameter(std::string_view url) {
    const std::string_view query = url.substr(std::min(url.find('?'), url.size()));
    if (query.empty()) return "?";
    return query == "?" ? "" : "&";
}

}
