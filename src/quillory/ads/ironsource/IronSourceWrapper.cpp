#include "quillory/ads/ironsource/IronSourceWrapper.h"

#include "engine/authored/Record.h"
#include "engine/native/Native.h"
#include "quillory/ads/ironsource/IronSourceImpression.h"
#include "quillory/ads/OnMainThread.h"
#include "quillory/base/ads/AdServices.h"
#include "quillory/base/developers/SDKDebug.h"
#include "quillory/base/logging/QuilLogger.h"
#include "quillory/base/saved_data/SavedData.h"

namespace Quillory {

namespace {

constexpr auto Service = SDKDebug::ServiceName::IronSourceMediation;

void Log(const std::string& text) {
    SDKDebug::Log(Service, "IronSource Mediation: " + text);
}

/// What the SDK and the networks behind it are told about the player. An empty one is not set.
struct Switch {
    const char* key;
    const char* forAdults;
    const char* forChildren;
};
constexpr Switch switchesBeforeDeviceId[] = {{"do_not_sell", "true", "true"},
                                             {"is_child_directed", "false", "true"}};
constexpr Switch switchesAfterDeviceId[] = {
    {"Google_Family_Self_Certified_SDKS", "false", "true"},
    {"AdMob_TFCD", "false", "true"},
    {"AdMob_TFUA", "false", "true"},
    {"AdMob_MaxContentRating", "", "MAX_AD_CONTENT_RATING_G"},
    {"StagioAds_coppa", "false", "true"},
    {"Vungle_coppa", "false", "true"},
    {"InMobi_AgeRestricted", "false", "true"},
    {"META_Mixed_Audience", "false", "true"},
};

}

void IronSourceWrapper::Register() {
    AdServices::Register(std::make_shared<IronSourceWrapper>());
}

// --- the start -----------------------------------------------------------------------------------

void IronSourceWrapper::SetData(const AppConfigAdNetwork& data) {
    AdService::SetData(data);
    APP_KEY =
        PrivacySettings::age_over_kids_protection_limit ? data.settings.key1_no_comp : data.settings.key1;
}

void IronSourceWrapper::Init() {
    SDKDebug::InitDebugService(Service);
    if (APP_KEY.empty()) return;
    sdk = engine::Native::Class(SDK_CLASS);
    SetSwitches();
    sdk->Call("setSegmentListener", std::make_shared<engine::NativeProxy>(
                                        "com.quillory.ironsource.SegmentListener", "onSegmentReceived",
                                        OnMainThread(this, &IronSourceWrapper::OnSegmentReceived)));
    if (SDKDebug::IsServiceInTestMode(Service))
        sdk->Call("setInitializationListener",
                  std::make_shared<engine::NativeProxy>(
                      "com.quillory.ironsource.InitializationListener", "onInitializationCompleted",
                      OnMainThread(this, &IronSourceWrapper::OnInitializationCompleted)));
    UpdateUserSegment();
    sdk->Call("init", APP_KEY);
    Subscribe();
    sdk->Call("validateIntegration");
    Log("Initialized with app key: " + APP_KEY);
    state = STATE_ENABLED;
}

void IronSourceWrapper::SetSwitches() {
    const bool isAdult = PrivacySettings::age_over_kids_protection_limit;
    const bool hasConsent = isAdult && PrivacySettings::consent_to_collect_data;
    const auto set = [&](const Switch& entry) {
        const std::string value = isAdult ? entry.forAdults : entry.forChildren;
        if (!value.empty()) sdk->Call("setMetaData", entry.key, value);
    };
    if (SDKDebug::IsServiceInTestMode(Service)) sdk->Call("setMetaData", "is_test_suite", "enable");
    sdk->Call("setConsent", hasConsent);
    for (const Switch& entry : switchesBeforeDeviceId) set(entry);
    sdk->Call("setMetaData", "is_deviceid_optout", hasConsent ? "false" : "true");
    for (const Switch& entry : switchesAfterDeviceId) set(entry);
}

void IronSourceWrapper::UpdateUserSegment() {
    constexpr int FirstSessions = 4;
    const auto flag = [](bool is) { return std::string(is ? "1" : "0"); };
    sdk->Call("setSegment", static_cast<std::int64_t>(SavedData::first_launch_timestamp),
              std::vector<std::string>{"newUser", flag(SavedData::first_run), "under3SessionsUser",
                                       flag(SavedData::session_num < FirstSessions)});
}

void IronSourceWrapper::Subscribe() {
    using Self = IronSourceWrapper;
    using engine::NativeProxy;
    sdk->Call("setInterstitialListener",
              std::make_shared<NativeProxy>(
                  "com.quillory.ironsource.InterstitialListener",                             //
                  "onReady", OnMainThread(this, &Self::OnInterstitialReady),                  //
                  "onLoadFailed", OnMainThread(this, &Self::OnInterstitialLoadFailed),        //
                  "onOpened", OnMainThread(this, &Self::OnInterstitialOpened),                //
                  "onShowSucceeded", OnMainThread(this, &Self::OnInterstitialShowSucceeded),  //
                  "onShowFailed", OnMainThread(this, &Self::OnInterstitialShowFailed),        //
                  "onClicked", OnMainThread(this, &Self::OnInterstitialClicked),              //
                  "onClosed", OnMainThread(this, &Self::OnInterstitialClosed)));
    sdk->Call(
        "setRewardedVideoListener",
        std::make_shared<NativeProxy>("com.quillory.ironsource.RewardedVideoListener",                 //
                                      "onReady", OnMainThread(this, &Self::OnVideoAvailable),          //
                                      "onAvailable", OnMainThread(this, &Self::OnVideoAvailable),      //
                                      "onUnavailable", OnMainThread(this, &Self::OnVideoUnavailable),  //
                                      "onLoadFailed", OnMainThread(this, &Self::OnVideoLoadFailed),    //
                                      "onOpened", OnMainThread(this, &Self::OnVideoOpened),            //
                                      "onRewarded", OnMainThread(this, &Self::OnVideoRewarded),        //
                                      "onShowFailed", OnMainThread(this, &Self::OnVideoShowFailed),    //
                                      "onClicked", OnMainThread(this, &Self::OnVideoClicked),          //
                                      "onClosed", OnMainThread(this, &Self::OnVideoClosed)));
    sdk->Call("setBannerListener",
              std::make_shared<NativeProxy>(
                  "com.quillory.ironsource.BannerListener",                           //
                  "onLoaded", OnMainThread(this, &Self::OnBannerLoaded),              //
                  "onLoadFailed", OnMainThread(this, &Self::OnBannerLoadFailed),      //
                  "onClicked", OnMainThread(this, &Self::OnBannerClicked),            //
                  "onScreenPresented", OnMainThread(this, &Self::OnBannerPresented),  //
                  "onScreenDismissed", OnMainThread(this, &Self::OnBannerDismissed),  //
                  "onLeftApplication", OnMainThread(this, &Self::OnBannerLeftApplication)));
    sdk->Call(
        "setImpressionDataListener",
        std::make_shared<NativeProxy>("com.quillory.ironsource.ImpressionDataListener", "onImpressionSuccess",
                                      OnMainThread(this, &Self::OnImpressionData)));
}

void IronSourceWrapper::OnSegmentReceived(const std::string& name) {
    Log("user's segment is '" + name + "'");
}

void IronSourceWrapper::OnInitializationCompleted() {
    sdk->Call("launchTestSuite");
}

void IronSourceWrapper::OnApplicationPause(bool paused) {
    if (sdk) sdk->Call(paused ? "onPause" : "onResume");
}

// --- loading and showing -------------------------------------------------------------------------

IronSourceWrapper::FullScreenAd* IronSourceWrapper::FullScreenAdOf(const AdData& ad) {
    return ad.type == interstitial.type ? &interstitial : ad.type == video.type ? &video : nullptr;
}

bool IronSourceWrapper::IsReady(const FullScreenAd& kind) const {
    return sdk->Call<bool>(kind.isReady);
}

bool IronSourceWrapper::LoadAd(AdData& ad, const std::optional<AdPreferences>& prefs) {
    if (ad.state != AdData::STATE_EMPTY) return false;
    try {
        if (ad.type == AdData::TYPE_BANNER && prefs) return LoadBanner(ad, *prefs);
        if (FullScreenAd* kind = FullScreenAdOf(ad)) return Load(*kind, ad);
        ad.SetFailedToLoad();
    } catch (const std::exception& error) {
        QuilLogger::LogError(std::string("IronSource LoadAd exception: ") + error.what());
    }
    return false;
}

bool IronSourceWrapper::Load(FullScreenAd& kind, AdData& ad) {
    if (IsReady(kind)) {
        ad.SetLoaded();
        return true;
    }
    kind.lastLoad = ad;
    Log("Load " + kind.type + " ad");
    sdk->Call(kind.load);
    ad.SetStartedLoading();
    return true;
}

/// It waits out of sight until it is shown.
bool IronSourceWrapper::LoadBanner(AdData& ad, const AdPreferences& prefs) {
    Log("Load banner ad");
    constexpr const char* sizes[] = {"BANNER", "LARGE", "SMART"};
    sdk->Call("loadBanner", sizes[static_cast<std::size_t>(prefs.banner_size)],
              prefs.banner_position == BannerPosition::TOP ? "TOP" : "BOTTOM");
    sdk->Call("hideBanner");
    ad.SetStartedLoading();
    return true;
}

bool IronSourceWrapper::ShowAd(AdData& ad) {
    AdService::ShowAd(ad);
    try {
        if (const FullScreenAd* kind = FullScreenAdOf(ad)) return Show(*kind, ad);
        if (ad.type != AdData::TYPE_BANNER) return false;
        Log("Show banner ad");
        sdk->Call("displayBanner");
        return true;
    } catch (const std::exception& error) {
        QuilLogger::LogError(std::string("IronSource ShowAd exception: ") + error.what());
        return false;
    }
}

bool IronSourceWrapper::Show(const FullScreenAd& kind, AdData& ad) {
    if (!IsReady(kind)) {
        ad.SetEmpty();
        return false;
    }
    last_shown_ad = &kind;
    impression_success_event_called = false;
    ++show_number;
    current_impression_data.reset();
    completed = false;
    Log("Show " + kind.type + " ad");
    sdk->Call(kind.show, ad.ad_location->keyword.keyword);
    state = STATE_SHOWING_AD;
    return true;
}

void IronSourceWrapper::HideBannerAd() {
    Log("Hide banner ad");
    if (sdk) sdk->Call("hideBanner");
}

void IronSourceWrapper::Update() {
    AdService::Update();
    if (!wait_for_reward) return;
    if (!completed && iteration_count <= WAIT_ITERATION_LIMIT) {
        ++iteration_count;
        return;
    }
    Log(std::string("Event video ad gave reward in update: ") + (completed ? "True" : "False"));
    wait_for_reward = false;
    iteration_count = 0;
    AdCompleted(completed);
    TrackWithImpression(EVENT_FINISHED, video.type);
    SetAdEmpty(std::nullopt, video.type);
}

// --- who saw what --------------------------------------------------------------------------------

Task<> IronSourceWrapper::TrackAdShow(const FullScreenAd* kind) {
    const int number = show_number;
    co_await Delay(1);
    if (number != show_number || impression_success_event_called) co_return;
    Log("tracking shown ad without additional impression data");
    TrackShown(*kind, nullptr);
}

void IronSourceWrapper::OnImpressionData(const std::string& record) {
    current_impression_data = engine::ReadRecord<IronSourceImpression>(record).ToImpressionData();
    if (impression_success_event_called || !last_shown_ad) return;
    Log("ImpressionSuccessEvent: _impression_data=" + record);
    TrackShown(*last_shown_ad, &*current_impression_data);
}

void IronSourceWrapper::TrackShown(const FullScreenAd& kind, const ImpressionData* impression_data) {
    impression_success_event_called = true;
    TrackEvent(EVENT_SHOW, location_showing.Get(), kind.type, impression_data, true);
}

void IronSourceWrapper::TrackWithImpression(std::string_view event_type, const std::string& ad_type) {
    TrackEvent(event_type, location_showing.Get(), ad_type,
               current_impression_data ? &*current_impression_data : nullptr, true);
}

// --- what both kinds have in common --------------------------------------------------------------

void IronSourceWrapper::LoadFailed(const FullScreenAd& kind, int code) {
    SetAdFailedToLoad(std::nullopt, kind.type);
    TrackQuilpulseAdLoadEvent(kind.lastLoad, "failedToLoad_code_" + std::to_string(code));
}

void IronSourceWrapper::ShowFailed(const FullScreenAd& kind) {
    Log("Event failed to show " + kind.type + " ad");
    SetAdFailedToLoad(std::nullopt, kind.type);
    AdCompleted(false);
}

void IronSourceWrapper::DropIfGone(const FullScreenAd& kind) {
    if (GetAdState(std::nullopt, kind.type) == AdData::STATE_LOADED && !IsReady(kind))
        SetAdEmpty(std::nullopt, kind.type);
}

// --- interstitials -------------------------------------------------------------------------------

void IronSourceWrapper::OnInterstitialReady() {
    Log("Event interstitial ad loaded");
    SetAdLoaded(std::nullopt, interstitial.type);
    TrackQuilpulseAdLoadEvent(interstitial.lastLoad);
    TrackEvent(EVENT_LOADED, location_showing.Get(), interstitial.type, nullptr, true);
}

void IronSourceWrapper::OnInterstitialLoadFailed(int code, const std::string&) {
    Log("Event failed to load interstitial ad ");
    LoadFailed(interstitial, code);
}

void IronSourceWrapper::OnInterstitialOpened() {
    Log("Event interstitial ad opened");
    TrackAdShow(&interstitial);
}

void IronSourceWrapper::OnInterstitialShowSucceeded() {
    Log("Event interstitial ad shown successfully");
}

void IronSourceWrapper::OnInterstitialShowFailed() {
    ShowFailed(interstitial);
}

void IronSourceWrapper::OnInterstitialClicked() {
    Log("Event interstitial ad clicked");
    TrackWithImpression(EVENT_CLICK, interstitial.type);
}

void IronSourceWrapper::OnInterstitialClosed() {
    Log("Event interstitial ad closed");
    AdCompleted(true);
    TrackWithImpression(EVENT_FINISHED, interstitial.type);
    SetAdEmpty(std::nullopt, interstitial.type);
    DropIfGone(video);
}

// --- rewarded videos -----------------------------------------------------------------------------

void IronSourceWrapper::OnVideoAvailable() {
    Log("Event video ad loaded");
    SetAdLoaded(std::nullopt, video.type);
    TrackEvent(EVENT_LOADED, location_showing.Get(), video.type, nullptr, true);
    TrackQuilpulseAdLoadEvent(video.lastLoad);
}

void IronSourceWrapper::OnVideoUnavailable() {
    Log("Event video ad unavailable");
    TrackQuilpulseAdLoadEvent(video.lastLoad, "adUnavailable");
}

void IronSourceWrapper::OnVideoLoadFailed(int code, const std::string& description) {
    Log("Event video ad failed loading\nReason: " + description);
    LoadFailed(video, code);
}

void IronSourceWrapper::OnVideoOpened() {
    Log("Event video ad opened");
    TrackAdShow(&video);
}

void IronSourceWrapper::OnVideoRewarded() {
    Log("Event video ad gave reward");
    completed = true;
}

void IronSourceWrapper::OnVideoShowFailed() {
    ShowFailed(video);
}

void IronSourceWrapper::OnVideoClicked() {
    Log("Event video ad clicked");
    TrackWithImpression(EVENT_CLICK, video.type);
}

/// The reward may still be on its way; `Update` waits for it.
void IronSourceWrapper::OnVideoClosed() {
    Log("Event video ad closed");
    wait_for_reward = true;
    iteration_count = 0;
    DropIfGone(interstitial);
}

// --- banners -------------------------------------------------------------------------------------

void IronSourceWrapper::OnBannerLoaded() {
    Log("Event banner ad loaded");
    SetAdLoaded(std::nullopt, AdData::TYPE_BANNER);
}

void IronSourceWrapper::OnBannerLoadFailed() {
    Log("Event failed to load banner ad");
    SetAdFailedToLoad(std::nullopt, AdData::TYPE_BANNER);
}

void IronSourceWrapper::OnBannerClicked() {
    Log("Event banner ad clicked");
    TrackWithImpression(EVENT_CLICK, std::string(AdData::TYPE_BANNER));
}

void IronSourceWrapper::OnBannerPresented() {
    Log("Event banner ad shown");
}

void IronSourceWrapper::OnBannerDismissed() {
    Log("Event banner ad closed");
}

void IronSourceWrapper::OnBannerLeftApplication() {
    Log("Event banner ad left application");
}

}
