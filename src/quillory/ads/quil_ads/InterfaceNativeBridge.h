#pragma once
#include <optional>
#include <string>
#include <vector>

#include "quillory/ads/quil_ads/QuilAdsEvent.h"
#include "quillory/base/ads/AdPreferences.h"
#include "quillory/Quillory.h"

namespace Quillory::Ads {

/// The publisher's ad library as the game calls it. By itself this is a platform without the library: nothing
/// is sent, and there is never an ad. Its settings can be changed at any time.
class InterfaceNativeBridge {
public:
    virtual ~InterfaceNativeBridge() = default;

    /// Finds the library and tells it which scene object receives its events.
    virtual void InitNativeBridge(const std::string& receiver) {}
    /// Starts the library.
    virtual void Init() {}
    /// For libraries that call back directly instead.
    virtual void SetEventCallback(QuilAdsEvent::eventId id, const Callback<const std::string&>& callback) {}

    // --- loading and caching
    virtual void SetDebugMode(bool enabled) {}
    virtual void SetCacheIdleTimeout(int seconds) {}
    virtual void SetCacheFailedTimeout(int seconds) {}
    virtual void SetCacheHandleTimeout(int seconds) {}
    virtual void SetConnectionTimeout(int seconds) {}
    virtual void SetVastUrl(const std::string& url) {}
    virtual void SetCacheStaticLimit(int limit) {}
    virtual void SetCacheVideoLimit(int limit) {}
    virtual void SetCachePanelLimit(int limit) {}
    virtual void SetCachedAdsQueueLimit(int limit) {}
    virtual void SetAutoCacheStaticState(bool enabled) {}
    virtual void SetAutoCacheVideoState(bool enabled) {}
    virtual void SetAutoCachePanelState(bool enabled) {}
    virtual void SetCachedAdsQueueState(bool enabled) {}
    virtual void InterstitialVideoDuration(int seconds) {}
    virtual void SetCloseableVideo(bool enabled) {}

    // --- how often the same campaign, creative or game may come
    virtual void SetCampaignCappingState(bool enabled) {}
    virtual void SetCreativeCappingState(bool enabled) {}
    virtual void SetGameCappingState(bool enabled) {}
    virtual void SetCampaignInRowCappingState(bool enabled) {}
    virtual void SetCreativeInRowCappingState(bool enabled) {}
    virtual void SetGameInRowCappingState(bool enabled) {}
    virtual void SetCampaignMaxLoadsCappingState(bool enabled) {}
    virtual void SetCreativeMaxLoadsCappingState(bool enabled) {}
    virtual void SetGameMaxLoadsCappingState(bool enabled) {}
    virtual void SetCampaignsCappedByAdType(bool enabled) {}
    virtual void SetCreativeCappedByAdType(bool enabled) {}
    virtual void SetGamesCappedByAdType(bool enabled) {}
    virtual void SetCampaignsInRowLimit(int limit) {}
    virtual void SetCreativeInRowLimit(int limit) {}
    virtual void SetGameInRowLimit(int limit) {}
    virtual void SetCappingPerCampaign(int limit) {}
    virtual void SetCappingPerCreative(int limit) {}
    virtual void SetCappingPerGame(int limit) {}

    // --- what is shown
    virtual void AddFilter(const std::string& filter) {}
    virtual void RemoveFilter(const std::string& filter) {}
    virtual std::vector<std::string> GetFilters() { return {}; }
    virtual void SetTargetAdCampaign(const std::string& campaign_id) {}
    virtual std::string GetTargetAdCampaign() { return {}; }
    virtual void LoadInterstitial() {}
    virtual void ShowInterstitial() {}
    virtual void ShowCachedInterstitial() {}
    virtual void LoadInterstitialVideo() {}
    virtual void ShowInterstitialVideo() {}
    virtual void ShowCachedInterstitialVideo() {}
    virtual void LoadRewardedVideo() {}
    virtual void ShowRewardedVideo() {}
    virtual void ShowCachedRewardedVideo() {}
    virtual void LoadPlayable() {}
    virtual void ShowPlayable() {}
    virtual void ShowCachedPlayable() {}
    virtual void LoadPanel() {}
    virtual void ShowPanel(bool animated, AdOffset offset) {}
    virtual void HidePanel(bool animated) {}

    // --- installs that ads led to
    virtual void SetInstallTrackingUrl(const std::string& url) {}
    virtual void SetSingularEnabled(bool enabled) {}
    virtual void TrackInstall() {}
    virtual void InitSharedData(const std::string& suite_name) {}
    /// Nothing when there is none that can be read.
    virtual std::optional<ConversionModel> GetConversionModel() { return {}; }

    /// Writes into the phone's log.
    virtual void Print(const std::string& tag, const std::string& message) {}
};

}
