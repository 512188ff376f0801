#include "quillory/base/ads/AdsPerMinuteTracker.h"

#include <charconv>

#include "engine/text/Placeholders.h"
#include "quillory/base/ads/AdServices.h"
#include "quillory/base/analytics/MobileAnalytics.h"
#include "quillory/base/logging/QuilLogger.h"
#include "quillory/base/saved_data/Saved.h"

namespace Quillory {

namespace {
Saved<std::string> savedCounts{std::string(AdsPerMinuteTracker::ADS_OVER_TIME_SAVEDATA_KEY)};
constexpr int MostAds = 1'000'000'000;
}

std::optional<AdsPerMinuteTrackerData> AdsPerMinuteTrackerData::FromSavedDataString(std::string_view text) {
    AdsPerMinuteTrackerData data;
    int enabled = 0;
    int* const fields[] = {&enabled, &data.lastMinuteTracked, &data.totalInterstitials, &data.totalRewarded,
                           &data.totalPlayable};
    const char* at = text.data();
    const char* const end = at + text.size();
    for (int* field : fields) {
        if (field != &enabled && (at == end || *at++ != '|')) return {};
        const auto [next, error] = std::from_chars(at, end, *field);
        if (error != std::errc()) return {};
        *field = std::clamp(*field, 0, MostAds);  // this run's are added
        at = next;
    }
    data.enabled = enabled == 1;
    return data;
}

std::string AdsPerMinuteTrackerData::ToSavedDataString() const {
    return engine::FillIn(
        "{0}|{1}|{2}|{3}|{4}",
        {enabled ? "1" : "0", std::to_string(lastMinuteTracked), std::to_string(CurrentIntersitials()),
         std::to_string(CurrentRewarded()), std::to_string(CurrentPlayables())});
}

int AdsPerMinuteTrackerData::CurrentIntersitials() const {
    return totalInterstitials + AdServices::interstitials_shown + AdServices::interstitial_videos_shown;
}

int AdsPerMinuteTrackerData::CurrentRewarded() const {
    return totalRewarded + AdServices::rewarded_videos_shown;
}

int AdsPerMinuteTrackerData::CurrentPlayables() const {
    return totalPlayable + AdServices::playables_shown;
}

void AdsPerMinuteTracker::Init() {
    if (initialized || !SavedData::initialized) return;
    initialized = true;
    if (SavedData::first_run) {
        QuilLogger::Log("User first run, AdsPerMinuteTracker will be enabled.");
        data = AdsPerMinuteTrackerData{.enabled = true};
        return;
    }
    if (savedCounts->empty()) return;
    data = AdsPerMinuteTrackerData::FromSavedDataString(savedCounts.Get());
    if (!data)
        QuilLogger::LogWarning("The count of watched ads cannot be read: \"" + savedCounts.Get() + "\"");
}

void AdsPerMinuteTracker::Update() {
    if (!initialized) return Init();
    if (!IsEnabled()) return;
    for (const int minutes : minutesToTrack)
        if (data->lastMinuteTracked < minutes && SavedData::total_play_time / 60 >= minutes)
            return TrySendAdsWatchedEventUnique(minutes);
}

void AdsPerMinuteTracker::TrySendAdsWatchedEventUnique(int minutes) {
    try {
        MobileAnalytics::LogEvent(engine::FillIn("ads_in_{0}_mins", {std::to_string(minutes)}),
                                  {{"rewardedWatched", data->CurrentRewarded()},
                                   {"interstitialWatched", data->CurrentIntersitials()},
                                   {"playableWatched", data->CurrentPlayables()}});
    } catch (const std::exception& error) {
        QuilLogger::LogError(std::string("Could not send event:\n") + error.what());
    }
    data->lastMinuteTracked = minutes;
    SaveData();
}

void AdsPerMinuteTracker::SaveData() {
    if (data) savedCounts = data->ToSavedDataString();
}

}
