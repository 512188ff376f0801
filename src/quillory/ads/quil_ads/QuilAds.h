#pragma once
#include <array>
#include <memory>
#include <string>
#include <vector>

#include "quillory/ads/quil_ads/InterfaceNativeBridge.h"

namespace Quillory::Ads {

/// The publisher's own ad network: calls its library on the phone and raises its events. One component of the
/// first scene serves the whole process.
class QuilAds : public engine::Component {
public:
    static Ref<QuilAds> instance;

    /// Finds the library. Then it takes its settings, straight through `Bridge`, and is started by `Init`.
    void InitNativeBridge();
    void Init();
    static InterfaceNativeBridge& Bridge() { return *quilAds; }

    // --- ads. Nothing happens before the start.
    void LoadInterstitial() { WhenStarted(&InterfaceNativeBridge::LoadInterstitial); }
    void ShowInterstitial() { WhenStarted(&InterfaceNativeBridge::ShowInterstitial); }
    void ShowCachedInterstitial() { WhenStarted(&InterfaceNativeBridge::ShowCachedInterstitial); }
    void LoadInterstitialVideo() { WhenStarted(&InterfaceNativeBridge::LoadInterstitialVideo); }
    void ShowInterstitialVideo() { WhenStarted(&InterfaceNativeBridge::ShowInterstitialVideo); }
    void ShowCachedInterstitialVideo() { WhenStarted(&InterfaceNativeBridge::ShowCachedInterstitialVideo); }
    void LoadRewardedVideo() { WhenStarted(&InterfaceNativeBridge::LoadRewardedVideo); }
    void ShowRewardedVideo() { WhenStarted(&InterfaceNativeBridge::ShowRewardedVideo); }
    void ShowCachedRewardedVideo() { WhenStarted(&InterfaceNativeBridge::ShowCachedRewardedVideo); }
    void LoadPlayable() { WhenStarted(&InterfaceNativeBridge::LoadPlayable); }
    void ShowPlayable() { WhenStarted(&InterfaceNativeBridge::ShowPlayable); }
    void ShowCachedPlayable() { WhenStarted(&InterfaceNativeBridge::ShowCachedPlayable); }
    void LoadPanel() { WhenStarted(&InterfaceNativeBridge::LoadPanel); }
    /// At the offset that the mediation keeps for panels.
    void ShowPanel(bool animated);
    void HidePanel(bool animated);

    // --- what is shown. These wait for the start, and are done in the order of asking.
    static Task<> AddFilter(std::string filter);
    static Task<> RemoveFilter(std::string filter);
    static Task<std::vector<std::string>> GetFilters();
    /// Only this campaign is shown, until an empty one is set.
    static Task<> SetTargetAdCampaign(std::string campaign_id);
    static Task<std::string> GetTargetAdCampaign();

private:
    using EventOfAds = Event<const QuilAdsEvent&>;
    static inline std::array<EventOfAds, QuilAdsEvent::COUNT> events;

public:
    static inline EventOfAds& OnInterstitialLoaded = events[QuilAdsEvent::INTERSTITIAL_LOADED];
    static inline EventOfAds& OnInterstitialOpened = events[QuilAdsEvent::INTERSTITIAL_OPENED];
    static inline EventOfAds& OnInterstitialClicked = events[QuilAdsEvent::INTERSTITIAL_CLICKED];
    static inline EventOfAds& OnInterstitialClosed = events[QuilAdsEvent::INTERSTITIAL_CLOSED];
    static inline EventOfAds& OnInterstitialNoFill = events[QuilAdsEvent::INTERSTITIAL_NOFILL];
    static inline EventOfAds& OnInterstitialError = events[QuilAdsEvent::INTERSTITIAL_ERROR];
    static inline EventOfAds& OnInterstitialCached = events[QuilAdsEvent::INTERSTITIAL_CACHED];
    static inline EventOfAds& OnInterstitialVideoLoaded = events[QuilAdsEvent::INTERSTITIAL_VIDEO_LOADED];
    static inline EventOfAds& OnInterstitialVideoOpened = events[QuilAdsEvent::INTERSTITIAL_VIDEO_OPENED];
    static inline EventOfAds& OnInterstitialVideoClosed = events[QuilAdsEvent::INTERSTITIAL_VIDEO_CLOSED];
    static inline EventOfAds& OnInterstitialVideoCompleted =
        events[QuilAdsEvent::INTERSTITIAL_VIDEO_COMPLETED];
    static inline EventOfAds& OnInterstitialVideoClicked = events[QuilAdsEvent::INTERSTITIAL_VIDEO_CLICKED];
    static inline EventOfAds& OnInterstitialVideoNoFill = events[QuilAdsEvent::INTERSTITIAL_VIDEO_NOFILL];
    static inline EventOfAds& OnInterstitialVideoError = events[QuilAdsEvent::INTERSTITIAL_VIDEO_ERROR];
    static inline EventOfAds& OnInterstitialVideoCached = events[QuilAdsEvent::INTERSTITIAL_VIDEO_CACHED];
    static inline EventOfAds& OnRewardedVideoLoaded = events[QuilAdsEvent::REWARDED_VIDEO_LOADED];
    static inline EventOfAds& OnRewardedVideoOpened = events[QuilAdsEvent::REWARDED_VIDEO_OPENED];
    static inline EventOfAds& OnRewardedVideoClosed = events[QuilAdsEvent::REWARDED_VIDEO_CLOSED];
    static inline EventOfAds& OnRewardedVideoCompleted = events[QuilAdsEvent::REWARDED_VIDEO_COMPLETED];
    static inline EventOfAds& OnRewardedVideoClicked = events[QuilAdsEvent::REWARDED_VIDEO_CLICKED];
    static inline EventOfAds& OnRewardedVideoNoFill = events[QuilAdsEvent::REWARDED_VIDEO_NOFILL];
    static inline EventOfAds& OnRewardedVideoError = events[QuilAdsEvent::REWARDED_VIDEO_ERROR];
    static inline EventOfAds& OnRewardedVideoCached = events[QuilAdsEvent::REWARDED_VIDEO_CACHED];
    static inline EventOfAds& OnPlayableLoaded = events[QuilAdsEvent::PLAYABLE_LOADED];
    static inline EventOfAds& OnPlayableOpened = events[QuilAdsEvent::PLAYABLE_OPENED];
    static inline EventOfAds& OnPlayableClosed = events[QuilAdsEvent::PLAYABLE_CLOSED];
    static inline EventOfAds& OnPlayableCompleted = events[QuilAdsEvent::PLAYABLE_COMPLETED];
    static inline EventOfAds& OnPlayableClicked = events[QuilAdsEvent::PLAYABLE_CLICKED];
    static inline EventOfAds& OnPlayableNoFill = events[QuilAdsEvent::PLAYABLE_NOFILL];
    static inline EventOfAds& OnPlayableError = events[QuilAdsEvent::PLAYABLE_ERROR];
    static inline EventOfAds& OnPlayableCached = events[QuilAdsEvent::PLAYABLE_CACHED];
    static inline EventOfAds& OnPanelLoaded = events[QuilAdsEvent::PANEL_LOADED];
    static inline EventOfAds& OnPanelShow = events[QuilAdsEvent::PANEL_SHOW];
    static inline EventOfAds& OnPanelClick = events[QuilAdsEvent::PANEL_CLICK];
    static inline EventOfAds& OnPanelNoFill = events[QuilAdsEvent::PANEL_NOFILL];
    static inline EventOfAds& OnPanelError = events[QuilAdsEvent::PANEL_ERROR];
    static inline EventOfAds& OnConversionModelUpdate = events[QuilAdsEvent::CONVERSION_MODEL_UPDATE];
    static inline EventOfAds& OnLoggedNativeMessage = events[QuilAdsEvent::LOGGED_MESSAGE];

    /// The operation that receives each event.
    static constexpr std::array<const char*, QuilAdsEvent::COUNT> METHOD_NAMES = {
        "OnInterstitialLoadedCallback",
        "OnInterstitialOpenedCallback",
        "OnInterstitialClickedCallback",
        "OnInterstitialClosedCallback",
        "OnInterstitialNoFillCallback",
        "OnInterstitialErrorCallback",
        "OnInterstitialCachedCallback",
        "OnInterstitialVideoLoadedCallback",
        "OnInterstitialVideoOpenedCallback",
        "OnInterstitialVideoClosedCallback",
        "OnInterstitialVideoCompletedCallback",
        "OnInterstitialVideoClickedCallback",
        "OnInterstitialVideoNoFillCallback",
        "OnInterstitialVideoErrorCallback",
        "OnInterstitialVideoCachedCallback",
        "OnRewardedVideoLoadedCallback",
        "OnRewardedVideoOpenedCallback",
        "OnRewardedVideoClosedCallback",
        "OnRewardedVideoCompletedCallback",
        "OnRewardedVideoClickedCallback",
        "OnRewardedVideoNoFillCallback",
        "OnRewardedVideoErrorCallback",
        "OnRewardedVideoCachedCallback",
        "OnPlayableLoadedCallback",
        "OnPlayableOpenedCallback",
        "OnPlayableClosedCallback",
        "OnPlayableCompletedCallback",
        "OnPlayableClickedCallback",
        "OnPlayableNoFillCallback",
        "OnPlayableErrorCallback",
        "OnPlayableCachedCallback",
        "OnPanelLoadedCallback",
        "OnPanelShowCallback",
        "OnPanelClickCallback",
        "OnPanelNoFillCallback",
        "OnPanelErrorCallback",
        "RequestProductionAppId",
        "OnConversionModelUpdateCallback",
        "OnLoggedNativeMessageCallback"};

protected:
    void OnWake() override;

private:
    friend struct Receiver;
    void WhenStarted(void (InterfaceNativeBridge::*operation)());
    template <int id>
    void Receive(const std::string& message) {
        events[id]({static_cast<QuilAdsEvent::eventId>(id), message});
    }

    static std::unique_ptr<InterfaceNativeBridge> quilAds;
    static inline bool is_initialized = false;
    static inline engine::OneShot<bool> initialization_completion;
};

}
