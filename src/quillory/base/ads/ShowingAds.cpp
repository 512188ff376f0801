#include <algorithm>

#include "engine/time/Random.h"
#include "quillory/base/ads/AdServices.h"
#include "quillory/base/analytics/QuilPulseListener.h"
#include "quillory/base/club/SubscriptionFacade.h"
#include "quillory/base/config/AppConfig.h"
#include "quillory/base/developers/DeveloperNews.h"
#include "quillory/base/logging/QuilLogger.h"

// How `AdServices` decides whether an ad can show at a place, and who shows it.

namespace Quillory {

namespace {

/// By the configuration's switches for whole types.
bool IsSwitchedOff(const AdData& ad) {
    if (!AppConfig::settings) return false;
    if (ad.type == AdData::TYPE_VIDEO) return !AppConfig::settings->rewarded_ads_enabled;
    const bool isInterstitial = ad.type == AdData::TYPE_INTERSTITIAL ||
                                ad.type == AdData::TYPE_INTERSTITIAL_VIDEO || ad.type == AdData::TYPE_STATIC;
    return isInterstitial && !AppConfig::settings->interstitial_ads_enabled;
}

/// A network that fails has no ad.
bool AskToShow(AdData& ad, const AdShowParameters& parameters) {
    AdService& service = *ad.ad_service;
    try {
        return parameters.in_game_ad_unit ? service.ShowInGameAd(ad, parameters) : service.ShowAd(ad);
    } catch (const std::exception& error) {
        QuilLogger::LogError("Failed to show ad from ad service ID: " + service.title +
                             " with error: " + error.what());
        return false;
    }
}

}

/// While test ads stand in for the networks, these may have ads left, which nobody must see.
bool AdServices::IsReadyAt(const AdLocation& location, std::string_view keyword) {
    const AdData& ad = *location.ad;
    if (location.keyword.keyword != keyword || !ad.IsReady() || !ad.ad_service) return false;
    const bool isReplaced = test_ads && ad.ad_service != test_ads.get() &&
                            ad.ad_service->service_id != AdService::SERVICE_NO_FILL;
    return !isReplaced && ad.ad_service->CanShowAd(ad);
}

bool AdServices::CanShowForcedAd(std::string_view location) {
    if (!AdLocation::IsLocationForced(location) || forced_ads_timeout >= 0) return false;
    return location != AdLocation::KEYWORD_BRANCH_END.keyword || forced_location_branch_end_timeout < 0;
}

bool AdServices::IsTimeFor(std::string_view keyword) {
    if (state != STATE_ENABLED) return false;
    if (AdLocation::IsLocationForced(keyword) && !CanShowForcedAd(keyword)) return false;
    return AppConfig::bundle_id_postfix != AppConfig::BUNDLE_ID_POSTFIX_FULL ||
           AdLocation::IsLocationSoft(keyword);
}

bool AdServices::IsAdReady(const AdLocationKeyword& location, bool skipNoFill) {
    return IsTimeFor(location.keyword) && std::ranges::any_of(ad_locations, [&](const auto& candidate) {
               return IsReadyAt(*candidate, location.keyword) && !IsSwitchedOff(*candidate->ad) &&
                      !(skipNoFill && candidate->ad->ad_service->service_id == AdService::SERVICE_NO_FILL);
           });
}

bool AdServices::CanShowAd(const AdLocationKeyword& location, bool skipNoFill) {
    if (IsAdReady(location, skipNoFill)) return true;
    if (IsTimeFor(location.keyword)) CheckIfLocationIsCorrect(location.keyword);
    return false;
}

void AdServices::CheckIfLocationIsCorrect(const std::string& keyword) {
    const auto place = std::ranges::find(AppConfig::ads, keyword, &AppConfigLocation::keyword);
    if (place == AppConfig::ads.end() || std::ranges::any_of(place->ad, &AppConfigAd::enabled)) return;
    QuilLogger::LogError("App config does not contain any enabled ads for '" + keyword + "' keyword");
    DeveloperNews::Warned("Ad Services Error. Check Console!");
    QuilPulseListener::TrackAdMisconfiguration(keyword, place->ad);
}

AdLocationList AdServices::SelectLocations(std::string_view location_keyword) {
    if (!AppConfig::settings) return {};
    AdLocationList candidates;
    std::ranges::copy_if(ad_locations, std::back_inserter(candidates),
                         [&](const auto& location) { return IsReadyAt(*location, location_keyword); });
    return OrderWaterfall(std::move(candidates), ad_priorities,
                          [] { return engine::Random::Int(0, WaterfallDraws); });
}

bool AdServices::ShowAd(const AdLocationKeyword& location, const OnAdFinished& onAdFinishedCallback,
                        const AdShowParameters& parameters) {
    if (!CanShowAd(location, false)) return false;
    for (const auto& candidate : SelectLocations(location.keyword)) {
        candidate->ad->UpdateAdLocation(candidate.get());
        if (!AskToShow(*candidate->ad, parameters)) continue;
        if (!parameters.in_game_ad_unit)
            BeginShow(*candidate->ad->ad_service, location, onAdFinishedCallback);
        return true;
    }
    return false;
}

bool AdServices::ShowAd(AdData& ad) {
    if (!ad.ad_service || !ad.ad_service->ShowAd(ad)) return false;
    own.active_service = ad.ad_service;
    ad.ad_service->location_showing = ad.ad_location;
    return true;
}

void AdServices::BeginShow(AdService& service, const AdLocationKeyword& location,
                           const OnAdFinished& callback) {
    QuilLogger::LogFormat(engine::LogLevel::Info, "AdServices.ShowAd, service: {0}, no_comp: {1}, data: {2}",
                          {std::to_string(service.service_id),
                           PrivacySettings::age_over_kids_protection_limit ? "true" : "false",
                           PrivacySettings::consent_to_collect_data ? "true" : "false"});
    own.active_service = service;
    ad_completed = false;
    if (location.keyword == AdLocation::KEYWORD_BRANCH_END.keyword) ResetForcedLocationBranchEndTimeout();
    m_onAdFinishedCallback = callback;
    state = STATE_SHOWING_AD;
}

bool AdServices::RewardedAdsEnabled() {
    if (AppConfig::settings && !AppConfig::settings->rewarded_ads_enabled) return false;
    if (state == STATE_DISABLED) return false;
    return !SubscriptionFacade::IsSubscriptionEnabled() || SubscriptionFacade::RewardedAdsEnabled();
}

}
