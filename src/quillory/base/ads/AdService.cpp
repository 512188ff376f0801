#include "quillory/base/ads/AdService.h"

#include "engine/time/Time.h"
#include "quillory/base/ads/AdServices.h"
#include "quillory/base/ads/AnalyticsHelper.h"
#include "quillory/base/analytics/QuilPulseListener.h"
#include "quillory/base/config/AppConfig.h"
#include "quillory/base/developers/DeveloperNews.h"
#include "quillory/base/device/TimeUtils.h"

namespace Quillory {

namespace {

struct ImpressionRate {
    std::string_view type;
    double AppConfigAdImpressionRate::* rate;
};
constexpr ImpressionRate impressionRates[] = {
    {AdData::TYPE_INTERSTITIAL, &AppConfigAdImpressionRate::interstitial},
    {AdData::TYPE_INTERSTITIAL_VIDEO, &AppConfigAdImpressionRate::interstitial_video},
    {AdData::TYPE_STATIC, &AppConfigAdImpressionRate::static_ads},
    {AdData::TYPE_VIDEO, &AppConfigAdImpressionRate::video},
    {AdData::TYPE_BANNER, &AppConfigAdImpressionRate::banner},
    {AdData::TYPE_MORE_APPS, &AppConfigAdImpressionRate::more_apps},
    {AdData::TYPE_PANEL, &AppConfigAdImpressionRate::panel},
    {AdData::TYPE_PLAYABLE, &AppConfigAdImpressionRate::playable},
};

bool Matches(const AdData& ad, AdService::Key key, std::string_view type) {
    return ad.type == type && (!key || ad.key == *key);
}

}

AdService::AdService() {
    AdServices::OnAddInGameAdUnit.Add(this, &AdService::OnAddInGameAdUnit);
    AdServices::OnRemoveInGameAdUnit.Add(this, &AdService::OnRemoveInGameAdUnit);
}

void AdService::SetData(const AppConfigAdNetwork& data) {
    const AppConfigAdNetworkSettings& settings = data.settings;
    title = data.title;
    max_interstitial_attempts = settings.max_interstitial_attempts;
    max_interstitial_video_attempts = settings.max_interstitial_video_attempts;
    max_rewarded_video_attempts = settings.max_rewarded_video_attempts;
    max_panel_attempts = settings.max_panel_attempts;
    max_banner_attempts = settings.max_banner_attempts;
    max_in_game_attempts = settings.max_in_game_attempts;
    test_mode = settings.test_mode > 0;
}

void AdService::Update() {
    if (state != STATE_SHOWING_AD) return;
    ad_failed_timeout -= TimeUtils::capped_unscaled_delta_time();
    if (ad_failed_timeout <= 0) AdCompleted(true);
}

bool AdService::ShowAd(AdData& ad) {
    ad_failed_timeout = AD_FAILED_TIMEOUT_ANDROID;
    ad_showing = ad;
    ad_completed = false;
    ad_show_start = engine::Time::RealNow();
    location_showing = ad.ad_location;
    return true;
}

bool AdService::ShowInGameAd(AdData& ad, const AdShowParameters&) {
    ShowAd(ad);
    return true;
}

void AdService::ForEachAd(Key key, std::string_view type, void (AdData::*change)()) {
    for (const auto& ad : ads)
        if (Matches(*ad, key, type)) (*ad.*change)();
}

void AdService::SetAdLoaded(Key key, std::string_view type) {
    ForEachAd(key, type, &AdData::SetLoaded);
}

void AdService::SetAdCached(Key key, std::string_view type) {
    ForEachAd(key, type, &AdData::SetCached);
}

void AdService::SetAdEmpty(Key key, std::string_view type) {
    ForEachAd(key, type, &AdData::SetEmpty);
}

void AdService::SetAdFailedToLoad(Key key, std::string_view type) {
    ForEachAd(key, type, &AdData::SetFailedToLoad);
}

int AdService::GetAdState(Key key, std::string_view type) const {
    for (const auto& ad : ads)
        if (Matches(*ad, key, type)) return ad->state;
    return -1;
}

void AdService::AdCompleted(bool completed) {
    ad_completed = engine::Time::RealNow() - ad_show_start > RewardTime() || completed;
    state = STATE_ENABLED;
    if (ad_showing) DeveloperNews::AdEnded(title, ad_showing->type, ad_completed);
}

float AdService::RewardTime() {
    return AppConfig::settings ? AppConfig::settings->ad_reward_time : AppConfigSettings().ad_reward_time;
}

std::optional<double> AdService::TryGetImpressionRate(std::string_view ad_type) const {
    if (ad_impression_rate)
        for (const ImpressionRate& known : impressionRates)
            if (known.type == ad_type) return (*ad_impression_rate).*known.rate;
    return {};
}

std::optional<ImpressionData> AdService::GetImpressionData(const std::string& ad_platform,
                                                           const std::string& ad_type) const {
    const auto rate = TryGetImpressionRate(ad_type);
    if (!rate) return {};
    return ImpressionData{
        .ad_platform = ad_platform, .ad_format = ad_type, .currency = "USD", .value = *rate};
}

void AdService::TrackQuilpulseAdLoadEvent(Ref<AdData> ad, const std::optional<std::string>& loadFailReason) {
    if (!ad) return;
    QuilPulseListener::TrackAdLoaded({.adNetworkName = title,
                                      .adFormat = ad->type,
                                      .adLoadTime = ad->load_time,
                                      .loadAttempt = ad->attempt,
                                      .adLoadSuccess = ad->state == AdData::STATE_LOADED,
                                      .loadFailReason = loadFailReason});
}

void AdService::TrackEvent(std::string_view event_type, const AdLocation* location,
                           const std::string& ad_type, const ImpressionData* impression_data,
                           bool track_to_third_parties) {
    if (event_type.empty() || ad_type.empty() || title.empty()) return;
    if (event_type == EVENT_REQUEST &&
        !(AppConfig::settings && AppConfig::settings->ad_requests_tracker_enabled))
        return;

    UpdateSessionAdStats(event_type, ad_type);
    AnalyticsHelper::IncreaseAdImpressionCounter();
    if (track_to_third_parties)
        AnalyticsHelper::TrackAdImpressions(
            event_type, location,
            {.ad_network_title = title, .ad_type = ad_type, .impression_data = impression_data},
            AnalyticsHelper::ALL_TRACKERS);

    SeenAd ad{.network = title, .format = ad_type};
    if (impression_data) ad.source = impression_data->ad_source;
    if (location) ad.location = location->keyword.keyword;
    if (event_type == EVENT_CLICK) QuilPulseListener::TrackAdClick(ad);
    if (event_type == EVENT_FINISHED) QuilPulseListener::TrackAdFinished(ad);
}

void AdService::UpdateSessionAdStats(std::string_view event_type, std::string_view ad_type) {
    if (event_type == EVENT_SHOW) AdServices::CountShow(ad_type);
}

}
