#include "quillory/base/ads/AdServices.h"

#include <algorithm>

#include "engine/drawing/Camera.h"
#include "engine/sound/AudioListener.h"
#include "quillory/base/config/AppConfig.h"
#include "quillory/base/device/TimeUtils.h"
#include "quillory/base/logging/QuilLogger.h"

namespace Quillory {

namespace {
const bool hearsOfPrivacy = [] {
    PrivacySettings::WaitingBegan.Add(
        engine::Forever, [] { AdServices::state = AdServices::STATE_WAITING_FOR_PRIVACY_SETTINGS; });
    return true;
}();
}

void AdServices::Init() {
    own.forced_ads_timeout = 0;
    own.forced_location_branch_end_timeout = 0;
    own.next_ad_delay = 90;
    own.forced_location_delay = 600;
    if (state != STATE_WAITING_FOR_PRIVACY_SETTINGS) state = STATE_LOADING_CONFIG;
}

void AdServices::Update() {
    const float dt = TimeUtils::capped_unscaled_delta_time();
    own.forced_ads_timeout -= dt;
    own.forced_location_branch_end_timeout -= dt;
    HandleAudio();
    if (state >= STATE_WAITING_FOR_PRIVACY_SETTINGS)
        for (const auto& service : std::vector(ad_services)) service->Update();
    WatchShow(dt);

    switch (state) {
        case STATE_DISABLED:
            InvokeAdFinishedCallback();
            break;
        case STATE_LOADING_CONFIG:
            ReadAppConfigOnceLoaded();
            break;
        case STATE_WAITING_FOR_PRIVACY_SETTINGS:
            if (!PrivacySettings::is_privacy_init_locked && PrivacySettings::is_privacy_settings_collected)
                ReadAppConfigOnceLoaded();
            break;
        case STATE_ENABLED:
            // An ad that was given up may still end, and its caller waits.
            if (active_service && !IsActiveServiceShowing()) ReportEnd();
            PreloadAds(dt);
            break;
        case STATE_SHOWING_AD:
            if (IsActiveServiceShowing()) break;
            // Still in this state, so that the caller cannot have the next ad at once.
            ReportEnd();
            state = STATE_ENABLED;
            break;
    }
}

void AdServices::ReadAppConfigOnceLoaded() {
    if (AppConfig::state == AppConfig::STATE_LOADED && !IsAnyBlockerBlocking()) ReadAppConfig();
}

void AdServices::HandleAudio() {
    engine::AudioListener::SetVolume(game_sounds_muted || IsActiveServiceShowing() ? 0 : 1);
}

bool AdServices::IsActiveServiceShowing() {
    return active_service && active_service->state == AdService::STATE_SHOWING_AD;
}

/// Gives up an ad that does not end.
void AdServices::WatchShow(float dt) {
    constexpr float LongestShow = 60;
    if (state != STATE_SHOWING_AD) {
        adShowingStateTimer = 0;
    } else if (adShowingStateTimer <= 0) {
        adShowingStateTimer = LongestShow;
    } else if ((adShowingStateTimer -= dt) <= 0) {
        state = STATE_ENABLED;
    }
}

void AdServices::PreloadAds(float dt) {
    for (const auto& ad : std::vector(unique_ads)) {
        if (ad->state == AdData::STATE_LOADED) continue;
        ad->preload_timeout -= dt;
        if (ad->preload_timeout > 0) continue;
        if (ad->state == AdData::STATE_LOADING) {
            ad->SetEmpty();
            continue;
        }
        if (!ad->CanLoadAd()) continue;
        try {
            ad->ad_service->LoadAd(*ad, ad_load_preferences);
        } catch (const std::exception& error) {
            QuilLogger::LogError("Failed to load ad from ad service ID: " + ad->ad_service->title +
                                 " with error: " + error.what());
        }
    }
}

void AdServices::ReportEnd() {
    ad_completed = active_service && active_service->ad_completed;
    QuilLogger::Log(std::string("AdServices: the ad has gone, watched: ") +
                    (ad_completed ? "true" : "false"));
    own.active_service = nullptr;
    ResetForcedAdTimeout();
    InvokeAdFinishedCallback();
}

void AdServices::InvokeAdFinishedCallback() {
    // Taken out first: whatever it does, it is called once.
    const OnAdFinished callback = std::exchange(m_onAdFinishedCallback, {});
    try {
        callback(ad_completed);
    } catch (const std::exception& error) {
        QuilLogger::LogException(error);
    }
}

void AdServices::OnApllicationPause(bool paused) {
    for (const auto& service : std::vector(ad_services)) service->OnApplicationPause(paused);
}

bool AdServices::IsAnyBlockerBlocking() {
    return std::ranges::any_of(initBlockers,
                               [](const auto& blocker) { return blocker && blocker->ShouldBlock(); });
}

void AdServices::ResetForcedAdTimeout() {
    own.forced_ads_timeout = std::max<double>(forced_ads_timeout, next_ad_delay);
}

void AdServices::ResetForcedLocationBranchEndTimeout() {
    own.forced_location_branch_end_timeout =
        std::max<double>(forced_location_branch_end_timeout, forced_location_delay);
}

void AdServices::CountShow(std::string_view ad_type) {
    if (ad_type == AdData::TYPE_PLAYABLE) ++own.playables_shown;
    if (ad_type == AdData::TYPE_IN_GAME) ++own.in_game_ads_shown;
    for (const auto& [type, count] : {std::pair{AdData::TYPE_INTERSTITIAL, &own.interstitials_shown},
                                      {AdData::TYPE_INTERSTITIAL_VIDEO, &own.interstitial_videos_shown},
                                      {AdData::TYPE_VIDEO, &own.rewarded_videos_shown}}) {
        if (type != ad_type) continue;
        ++*count;
        ++own.total_shown;
    }
}

void AdServices::HidePanelAd(bool show_animation) {
    for (const auto& service : ad_services) service->HidePanelAd(show_animation);
}

void AdServices::HideBannerAd() {
    for (const auto& service : ad_services) service->HideBannerAd();
}

void AdServices::AddInGameAdUnit(Ref<InGameAdUnit> unit) {
    if (std::ranges::find(in_game_ad_units, unit) != in_game_ad_units.end()) return;
    in_game_ad_units.push_back(unit);
    OnAddInGameAdUnit(unit);
}

void AdServices::RemoveInGameAdUnit(Ref<InGameAdUnit> unit) {
    if (std::erase(in_game_ad_units, unit) > 0) OnRemoveInGameAdUnit(unit);
}

Ref<engine::Camera> AdServices::MainCamera() {
    return mainCamera ? mainCamera : engine::Camera::Main();
}

void AdServices::SetMainCamera(Ref<engine::Camera> camera) {
    mainCamera = camera;
    OnCameraChange(camera);
}

std::string AdServices::GetAdsLog() {
    return GetAdsLogForLocation(AdLocation::KEYWORD_BETWEEN_SCENES.keyword) +
           GetAdsLogForLocation(AdLocation::KEYWORD_MOVIE_THEATER.keyword);
}

std::string AdServices::GetAdsLogForLocation(std::string_view keyword) {
    static constexpr std::string_view marks[] = {"<color=red>-</color>", "?", "<color=green>+</color>"};
    std::string log;
    for (const auto& location : ad_locations) {
        if (location->keyword.keyword != keyword || !location->ad->ad_service) continue;
        log.append(keyword)
            .append(": ")
            .append(location->ad->ad_service->title)
            .append(" ")
            .append(location->ad->type);
        log.append(" (<b>").append(marks[location->ad->state]).append("</b>)\n");
    }
    return log;
}

}
