/*
 * Plays the part of an ad network with the screens of `TestAdsController`. `LoadAd` marks an ad as
 * loading and `FinishLoading` reports it loaded after a short delay. `ShowAd` only notes that a
 * full-screen ad is wanted; `Update` then calls `TryShowAd`, which opens the screen. Closing it
 * comes back through the callback set in `Init` and ends in `AdCompleted`. Panels skip that path
 * and merely switch a flag.
 */
#include "quillory/base/ads/TestAdsWrapper.h"

#include "quillory/base/ads/AdServices.h"
#include "quillory/base/ads/TestAdsController.h"

namespace Quillory {

namespace {

bool FillsTheScreen(const AdData& ad) {
    return ad.type == AdData::TYPE_INTERSTITIAL || ad.type == AdData::TYPE_INTERSTITIAL_VIDEO ||
           ad.type == AdData::TYPE_VIDEO;
}

}

TestAdsWrapper::TestAdsWrapper() {
    service_id = SERVICE_TEST_ADS;
}

void TestAdsWrapper::Register() {
    AdServices::Register(std::make_shared<TestAdsWrapper>());
}

AppConfigAdNetwork TestAdsWrapper::GetAdnetworkParameters() {
    AppConfigAdNetwork network{SERVICE_TEST_ADS, "testads", "Test Ads", {}};
    network.settings.enabled = true;
    network.settings.allow_no_comp = true;
    return network;
}

void TestAdsWrapper::Init() {
    TestAdsController::instance->SetCloseCallback({this, &TestAdsWrapper::EventAdClosed});
    state = STATE_ENABLED;
    max_interstitial_attempts = -1;
    max_interstitial_video_attempts = -1;
    max_rewarded_video_attempts = -1;
    max_panel_attempts = -1;
    max_banner_attempts = -1;
    max_in_game_attempts = -1;
    test_mode = false;
}

/// Other types never finish loading.
bool TestAdsWrapper::LoadAd(AdData& ad, const std::optional<AdPreferences>&) {
    if (ad.state != AdData::STATE_EMPTY) return false;
    ad.SetStartedLoading();
    if (!FillsTheScreen(ad) && ad.type != AdData::TYPE_PANEL) return false;
    FinishLoading(ad);
    return true;
}

Task<> TestAdsWrapper::FinishLoading(Ref<AdData> ad) {
    co_await Delay(RandomLoadTime);
    // The ad may have gone during the delay, and then there is nothing left to report.
    if (!ad) co_return;
    SetAdLoaded(std::nullopt, ad->type);
    TrackQuilpulseAdLoadEvent(ad);
}

bool TestAdsWrapper::ShowAd(AdData& ad) {
    AdService::ShowAd(ad);
    if (ad.type == AdData::TYPE_PANEL) {
        TestAdsController::instance->ShowPanelAd();
        return true;
    }
    if (!FillsTheScreen(ad)) return false;
    state = STATE_SHOWING_AD;
    try_show_ad = true;
    tries_counter = 0;
    // `LoadAd` accepts only empty ads, so this lets the ad be requested again.
    ad.SetEmpty();
    UpdateSessionAdStats(EVENT_SHOW, ad.type);
    return true;
}

void TestAdsWrapper::HidePanelAd(bool) {
    TestAdsController::instance->HidePanelAd();
}

void TestAdsWrapper::Update() {
    if (try_show_ad) TryShowAd();
}

void TestAdsWrapper::TryShowAd() {
    // Waits for `location_showing`, which may not be set yet when `ShowAd` returns. Four updates
    // pass without it; the fifth brings the counter to 5 and opens the screen as "undefined".
    if (!location_showing && ++tries_counter < TRIES_LIMIT) return;
    try_show_ad = false;
    if (location_showing) {
        TestAdsController::instance->ShowAd(location_showing->ad->type, location_showing->keyword.keyword);
    } else {
        TestAdsController::instance->ShowAd("undefined", "undefined");
    }
}

}
