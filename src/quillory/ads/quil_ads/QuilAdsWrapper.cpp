#include "quillory/ads/quil_ads/QuilAdsWrapper.h"

#include "quillory/ads/quil_ads/ContentQuilAds.h"
#include "quillory/ads/quil_ads/QuilAds.h"
#include "quillory/base/ads/AdServices.h"
#include "quillory/base/config/AppConfig.h"
#include "quillory/base/developers/SDKDebug.h"
#include "quillory/base/logging/QuilLogger.h"
#include "quillory/base/saved_data/SavedData.h"

namespace Quillory::Ads {

namespace {

constexpr const char* SHARED_DATA_NAME = "group.com.quillory.shared";

void Log(const std::string& text) {
    SDKDebug::Log(SDKDebug::ServiceName::QuilAds, "QuilAds: " + text);
}

}

/// One type of ad, and how the library loads and shows it.
struct QuilAdsWrapper::Kind {
    std::string type;
    /// In the log.
    std::string name;
    /// Whose ads come from the same stock.
    std::vector<std::string_view> stock;
    void (QuilAds::*load)();
    void (QuilAds::*show)();
    void (QuilAds::*showCached)();
};

const QuilAdsWrapper::Kind QuilAdsWrapper::interstitial{
    "interstitial",
    "interstitial",
    {AdData::TYPE_INTERSTITIAL},
    &QuilAds::LoadInterstitial,
    &QuilAds::ShowInterstitial,
    &QuilAds::ShowCachedInterstitial,
};
const QuilAdsWrapper::Kind QuilAdsWrapper::interstitialVideo{
    "interstitial_video",
    "interstitial video",
    {AdData::TYPE_VIDEO, AdData::TYPE_INTERSTITIAL_VIDEO},
    &QuilAds::LoadInterstitialVideo,
    &QuilAds::ShowInterstitialVideo,
    &QuilAds::ShowCachedInterstitialVideo,
};
const QuilAdsWrapper::Kind QuilAdsWrapper::rewardedVideo{
    "video",
    "video",
    {AdData::TYPE_VIDEO, AdData::TYPE_INTERSTITIAL_VIDEO},
    &QuilAds::LoadRewardedVideo,
    &QuilAds::ShowRewardedVideo,
    &QuilAds::ShowCachedRewardedVideo,
};
const QuilAdsWrapper::Kind QuilAdsWrapper::playable{
    "playable",
    "playable",
    {AdData::TYPE_PLAYABLE},
    &QuilAds::LoadPlayable,
    &QuilAds::ShowPlayable,
    &QuilAds::ShowCachedPlayable,
};
const QuilAdsWrapper::Kind QuilAdsWrapper::panel{
    "panel", "panel", {AdData::TYPE_PANEL}, &QuilAds::LoadPanel, nullptr, nullptr,
};

const QuilAdsWrapper::Kind* QuilAdsWrapper::FindKind(std::string_view type) {
    for (const Kind* kind : {&interstitial, &interstitialVideo, &rewardedVideo, &playable, &panel})
        if (kind->type == type) return kind;
    return nullptr;
}

QuilAdsWrapper::QuilAdsWrapper() {
    service_id = SERVICE_QUILADS;
    QuilAds::OnLoggedNativeMessage.Add(this, &QuilAdsWrapper::OnLoggedNativeMessage);
}

void QuilAdsWrapper::Register() {
    AdServices::Register(std::make_shared<QuilAdsWrapper>());
}

// --- the start -----------------------------------------------------------------------------------

void QuilAdsWrapper::Init() {
    SDKDebug::InitDebugService(SDKDebug::ServiceName::QuilAds);
    QuilAds::instance->InitNativeBridge();
    PushSettings();
    QuilAds::instance->Init();
    SubscribeToEvents();
    if (SavedData::first_run) QuilAds::Bridge().TrackInstall();
    Log("Initialization sucessful");
    ContentQuilAds::AddDebugConsoleTab();
    state = STATE_ENABLED;
}

void QuilAdsWrapper::PushSettings() {
    const AppConfigSettings& settings = *AppConfig::settings;
    InterfaceNativeBridge& library = QuilAds::Bridge();
    library.SetDebugMode(SDKDebug::IsServiceInTestMode(SDKDebug::ServiceName::QuilAds) ||
                         settings.quil_ads_debug_enabled);
    library.SetCacheIdleTimeout(settings.quil_ads_cache_idle_timeout);
    library.SetCacheFailedTimeout(settings.quil_ads_cache_failed_timeout);
    library.SetCacheHandleTimeout(settings.quil_ads_cache_handle_timeout);
    library.SetConnectionTimeout(settings.quil_ads_connection_timeout);
    library.SetVastUrl(settings.quil_ads_vast_url);
    library.SetCacheStaticLimit(settings.quil_ads_cache_static_limit);
    library.SetCacheVideoLimit(settings.quil_ads_cache_video_limit);
    library.SetCachePanelLimit(settings.quil_ads_cache_panel_limit);
    library.SetCachedAdsQueueLimit(settings.quil_ads_queue_limit);
    library.SetAutoCacheStaticState(settings.quil_ads_auto_cache_static_enabled);
    library.SetAutoCacheVideoState(settings.quil_ads_auto_cache_video_enabled);
    library.SetAutoCachePanelState(settings.quil_ads_auto_cache_panel_enabled);
    library.SetCachedAdsQueueState(settings.quil_ads_queue_enabled);
    library.SetInstallTrackingUrl(settings.quil_ads_install_tracking_url);
    library.SetCloseableVideo(settings.quil_ads_closable_video_enabled);
    library.InterstitialVideoDuration(settings.quil_ads_video_interstitial_duration);
    library.SetSingularEnabled(settings.quil_ads_singular_enabled);
    library.SetCampaignCappingState(settings.quil_ads_capping_campaign_capping_enabled);
    library.SetCreativeCappingState(settings.quil_ads_capping_creative_capping_enabled);
    library.SetGameCappingState(settings.quil_ads_capping_game_capping_enabled);
    library.SetCampaignInRowCappingState(settings.quil_ads_campaigns_in_a_row_capping_enabled);
    library.SetCreativeInRowCappingState(settings.quil_ads_capping_creative_in_a_row_capping_enabled);
    library.SetGameInRowCappingState(settings.quil_ads_capping_game_in_a_row_capping_enabled);
    library.SetCampaignMaxLoadsCappingState(
        settings.quil_ads_capping_max_campaigns_per_session_capping_enabled);
    library.SetCreativeMaxLoadsCappingState(
        settings.quil_ads_capping_max_creatives_per_session_capping_enabled);
    library.SetGameMaxLoadsCappingState(settings.quil_ads_capping_max_game_per_session_capping_enabled);
    library.SetCampaignsCappedByAdType(settings.quil_ads_capping_campaigns_capped_by_ad_type);
    library.SetCreativeCappedByAdType(settings.quil_ads_capping_creatives_capped_by_ad_type);
    library.SetGamesCappedByAdType(settings.quil_ads_capping_games_by_ad_type);
    library.SetCampaignsInRowLimit(settings.quil_ads_capping_limit_campaigns_in_a_row);
    library.SetCreativeInRowLimit(settings.quil_ads_capping_limit_creatives_in_a_row);
    library.SetGameInRowLimit(settings.quil_ads_capping_limit_games_in_row);
    library.SetCappingPerCampaign(settings.quil_ads_capping_by_campaign_limit);
    library.SetCappingPerCreative(settings.quil_ads_capping_by_creative_limit);
    library.SetCappingPerGame(settings.quil_ads_capping_by_game_limit);
    library.InitSharedData(SHARED_DATA_NAME);
}

struct QuilAdsWrapper::Subscription {
    Event<const QuilAdsEvent&>* event;
    void (QuilAdsWrapper::*handler)(const Kind&, const std::string&);
    const Kind* kind;
};

void QuilAdsWrapper::SubscribeToEvents() {
    using Self = QuilAdsWrapper;
    const Subscription subscriptions[] = {
        {&QuilAds::OnInterstitialLoaded, &Self::OnLoaded, &interstitial},
        {&QuilAds::OnInterstitialOpened, &Self::OnOpened, &interstitial},
        {&QuilAds::OnInterstitialClicked, &Self::OnClicked, &interstitial},
        {&QuilAds::OnInterstitialClosed, &Self::OnClosed, &interstitial},
        {&QuilAds::OnInterstitialNoFill, &Self::OnNoFill, &interstitial},
        {&QuilAds::OnInterstitialError, &Self::OnError, &interstitial},
        {&QuilAds::OnInterstitialCached, &Self::OnCached, &interstitial},

        {&QuilAds::OnInterstitialVideoLoaded, &Self::OnLoaded, &interstitialVideo},
        {&QuilAds::OnInterstitialVideoOpened, &Self::OnOpened, &interstitialVideo},
        {&QuilAds::OnInterstitialVideoClosed, &Self::OnClosed, &interstitialVideo},
        {&QuilAds::OnInterstitialVideoCompleted, &Self::OnCompleted, &interstitialVideo},
        {&QuilAds::OnInterstitialVideoClicked, &Self::OnClicked, &interstitialVideo},
        {&QuilAds::OnInterstitialVideoNoFill, &Self::OnNoFill, &interstitialVideo},
        {&QuilAds::OnInterstitialVideoError, &Self::OnError, &interstitialVideo},
        {&QuilAds::OnInterstitialVideoCached, &Self::OnCached, &interstitialVideo},

        {&QuilAds::OnRewardedVideoLoaded, &Self::OnLoaded, &rewardedVideo},
        {&QuilAds::OnRewardedVideoOpened, &Self::OnOpened, &rewardedVideo},
        {&QuilAds::OnRewardedVideoClosed, &Self::OnClosed, &rewardedVideo},
        {&QuilAds::OnRewardedVideoCompleted, &Self::OnCompleted, &rewardedVideo},
        {&QuilAds::OnRewardedVideoClicked, &Self::OnClicked, &rewardedVideo},
        {&QuilAds::OnRewardedVideoNoFill, &Self::OnNoFill, &rewardedVideo},
        {&QuilAds::OnRewardedVideoError, &Self::OnError, &rewardedVideo},
        {&QuilAds::OnRewardedVideoCached, &Self::OnCached, &rewardedVideo},

        {&QuilAds::OnPlayableLoaded, &Self::OnLoaded, &playable},
        {&QuilAds::OnPlayableOpened, &Self::OnOpened, &playable},
        {&QuilAds::OnPlayableClosed, &Self::OnClosed, &playable},
        {&QuilAds::OnPlayableCompleted, &Self::OnCompleted, &playable},
        {&QuilAds::OnPlayableClicked, &Self::OnClicked, &playable},
        {&QuilAds::OnPlayableNoFill, &Self::OnNoFill, &playable},
        {&QuilAds::OnPlayableError, &Self::OnError, &playable},
        {&QuilAds::OnPlayableCached, &Self::OnCached, &playable},

        {&QuilAds::OnPanelLoaded, &Self::OnLoaded, &panel},
        {&QuilAds::OnPanelShow, &Self::OnPanelShow, &panel},
        {&QuilAds::OnPanelClick, &Self::OnClicked, &panel},
        {&QuilAds::OnPanelNoFill, &Self::OnNoFill, &panel},
        {&QuilAds::OnPanelError, &Self::OnPanelError, &panel},
    };
    for (const Subscription& entry : subscriptions)
        entry.event->Add(this, [this, entry](const QuilAdsEvent& event) {
            (this->*entry.handler)(*entry.kind, event.data);
        });
    QuilAds::OnConversionModelUpdate.Add(this, &QuilAdsWrapper::OnConversionModelUpdate);
}

// --- loading and showing -------------------------------------------------------------------------

bool QuilAdsWrapper::LoadAd(AdData& ad, const std::optional<AdPreferences>&) {
    if (ad.state != AdData::STATE_EMPTY) return false;
    lastAdData[ad.type] = ad;
    const Kind* kind = FindKind(ad.type);
    if (!kind) return false;
    try {
        Log("Load " + kind->name + " ad");
        ad.SetStartedLoading();
        (*QuilAds::instance.*kind->load)();
        return true;
    } catch (const std::exception& error) {
        QuilLogger::LogError(std::string("QuilAds LoadAd exception: ") + error.what());
        return false;
    }
}

bool QuilAdsWrapper::ShowAd(AdData& ad) {
    const bool isFromCache = ad.state != AdData::STATE_LOADED && ad.is_ad_cached;
    AdService::ShowAd(ad);
    const Kind* kind = FindKind(ad.type);
    if (!kind) return false;
    try {
        Log("Show " + kind->name + " ad");
        if (kind == &panel) {
            QuilAds::instance->ShowPanel(true);
            return false;
        }
        state = STATE_SHOWING_AD;
        if (isFromCache) {
            (*QuilAds::instance.*kind->showCached)();
        } else {
            if (kind == &interstitial) {
                ad.SetEmpty();
            } else {
                for (const std::string_view type : kind->stock) SetAdEmpty(std::nullopt, type);
            }
            (*QuilAds::instance.*kind->show)();
        }
        return true;
    } catch (const std::exception& error) {
        QuilLogger::LogError(std::string("QuilAds ShowAd exception: ") + error.what());
        return false;
    }
}

void QuilAdsWrapper::HidePanelAd(bool animated) {
    Log("Hide panel ad");
    QuilAds::instance->HidePanel(animated);
}

// --- what the library tells ----------------------------------------------------------------------

void QuilAdsWrapper::OnLoaded(const Kind& kind, const std::string&) {
    Log("Event " + kind.name + " ad loaded");
    for (const std::string_view type : kind.stock) SetAdLoaded(std::nullopt, type);
    TrackEvent(EVENT_LOADED, location_showing.Get(), kind.type, nullptr, true);
    ReportLoad(kind);
}

void QuilAdsWrapper::OnOpened(const Kind& kind, const std::string&) {
    Log("Event " + kind.name + " ad opened");
    AdStarted();
    // There is nothing to watch to its end in a picture.
    completed = &kind == &interstitial;
    TrackShow(kind);
}

void QuilAdsWrapper::OnPanelShow(const Kind& kind, const std::string&) {
    Log("Event panel ad show");
    TrackShow(kind);
}

void QuilAdsWrapper::TrackShow(const Kind& kind) {
    const auto impression = GetImpressionData("QuilAds", kind.type);
    TrackEvent(EVENT_SHOW, location_showing.Get(), kind.type, impression ? &*impression : nullptr, true);
}

void QuilAdsWrapper::OnClicked(const Kind& kind, const std::string&) {
    Log("Event " + kind.name + (&kind == &panel ? " ad click" : " ad clicked"));
    TrackEvent(EVENT_CLICK, location_showing.Get(), kind.type, nullptr, true);
}

void QuilAdsWrapper::OnClosed(const Kind& kind, const std::string&) {
    Log("Event " + kind.name + " ad closed");
    AdCompleted(completed);
    TrackEvent(EVENT_FINISHED, location_showing.Get(), kind.type, nullptr, true);
}

void QuilAdsWrapper::OnCompleted(const Kind& kind, const std::string&) {
    Log("Event " + kind.name + " ad completed");
    completed = true;
}

void QuilAdsWrapper::OnNoFill(const Kind& kind, const std::string&) {
    Log("Event " + kind.name + " ad no fill");
    SetAdEmpty(std::nullopt, kind.type);
    ReportLoad(kind, "nofill");
}

void QuilAdsWrapper::OnError(const Kind& kind, const std::string& message) {
    Log("Event " + kind.name + " ad error with message: " + message);
    if (message.find("TIMEOUT_ERROR") == message.npos) AdCompleted(false);
    ReportLoad(kind, message);
}

void QuilAdsWrapper::OnPanelError(const Kind& kind, const std::string&) {
    Log("Event panel ad error");
    ReportLoad(kind, "error");
}

void QuilAdsWrapper::OnCached(const Kind& kind, const std::string&) {
    Log("Event " + kind.name + " ad cached");
    for (const std::string_view type : kind.stock) SetAdCached(std::nullopt, type);
}

void QuilAdsWrapper::OnConversionModelUpdate(const QuilAdsEvent&) {
    Log("Conversion model updated");
    if (ConversionModelUpdatedEvent.IsEmpty()) return;
    if (const auto model = QuilAds::Bridge().GetConversionModel()) ConversionModelUpdatedEvent(*model);
}

void QuilAdsWrapper::OnLoggedNativeMessage(const QuilAdsEvent& event) {
    SDKDebug::Log(SDKDebug::ServiceName::QuilAds, "QuilAds (native): " + event.data);
}

void QuilAdsWrapper::ReportLoad(const Kind& kind, const std::optional<std::string>& reason) {
    const auto last = lastAdData.find(kind.type);
    if (last != lastAdData.end()) TrackQuilpulseAdLoadEvent(last->second, reason);
}

}
