#pragma once
#include <memory>

#include "engine/native/NativeObject.h"
#include "quillory/ads/quil_ads/InterfaceNativeBridge.h"

namespace Quillory::Ads {

/// Calls the library. Until it was found, every operation answers as on a platform without it.
class QuilAdsAndroid : public InterfaceNativeBridge {
public:
    static constexpr const char* ANDROID_NATIVE_BRIDGE_CLASS = "com.quillory.stagio.StagioBridge";
    static constexpr const char* JAVA_CLASS_AD_OFFSET = "com.quillory.ads.models.AdOffset";

    void InitNativeBridge(const std::string& receiver) override;
    void Init() override { Call("init", context); }

    void SetDebugMode(bool enabled) override { Call("setDebugMode", enabled); }
    void SetCacheIdleTimeout(int seconds) override { Call("setCacheIdleTimeout", seconds); }
    void SetCacheFailedTimeout(int seconds) override { Call("setCacheFailedTimeout", seconds); }
    void SetCacheHandleTimeout(int seconds) override { Call("setCacheHandleTimeout", seconds); }
    void SetConnectionTimeout(int seconds) override { Call("setConnectionTimeout", seconds); }
    void SetVastUrl(const std::string& url) override { Call("setVastUrl", url); }
    void SetCacheStaticLimit(int limit) override { Call("setCacheStaticLimit", limit); }
    void SetCacheVideoLimit(int limit) override { Call("setCacheVideoLimit", limit); }
    void SetCachePanelLimit(int limit) override { Call("setCachePanelLimit", limit); }
    void SetCachedAdsQueueLimit(int limit) override { Call("setCachedAdsQueueLimit", limit); }
    void SetAutoCacheStaticState(bool enabled) override { Call("setAutoCacheStaticState", enabled); }
    void SetAutoCacheVideoState(bool enabled) override { Call("setAutoCacheVideoState", enabled); }
    void SetAutoCachePanelState(bool enabled) override { Call("setAutoCachePanelState", enabled); }
    void SetCachedAdsQueueState(bool enabled) override { Call("setCachedAdsQueueState", enabled); }
    void InterstitialVideoDuration(int seconds) override { Call("interstitialVideoDuration", seconds); }
    void SetCloseableVideo(bool enabled) override { Call("setCloseableVideo", enabled); }

    void SetCampaignCappingState(bool enabled) override { Call("setCampaignCappingState", enabled); }
    void SetCreativeCappingState(bool enabled) override { Call("setCreativeCappingState", enabled); }
    void SetGameCappingState(bool enabled) override { Call("setGameCappingState", enabled); }
    void SetCampaignInRowCappingState(bool enabled) override {
        Call("setCampaignInRowCappingState", enabled);
    }
    void SetCreativeInRowCappingState(bool enabled) override {
        Call("setCreativeInRowCappingState", enabled);
    }
    void SetGameInRowCappingState(bool enabled) override { Call("setGameInRowCappingState", enabled); }
    void SetCampaignMaxLoadsCappingState(bool enabled) override {
        Call("setCampaignMaxLoadsCappingState", enabled);
    }
    void SetCreativeMaxLoadsCappingState(bool enabled) override {
        Call("setCreativeMaxLoadsCappingState", enabled);
    }
    void SetGameMaxLoadsCappingState(bool enabled) override { Call("setGameMaxLoadsCappingState", enabled); }
    void SetCampaignsCappedByAdType(bool enabled) override { Call("setCampaignsCappedByAdType", enabled); }
    void SetCreativeCappedByAdType(bool enabled) override { Call("setCreativeCappedByAdType", enabled); }
    void SetGamesCappedByAdType(bool enabled) override { Call("setGamesCappedByAdType", enabled); }
    void SetCampaignsInRowLimit(int limit) override { Call("setCampaignsInRowLimit", limit); }
    void SetCreativeInRowLimit(int limit) override { Call("setCreativeInRowLimit", limit); }
    void SetGameInRowLimit(int limit) override { Call("setGameInRowLimit", limit); }
    void SetCappingPerCampaign(int limit) override { Call("setCappingPerCampaign", limit); }
    void SetCappingPerCreative(int limit) override { Call("setCappingPerCreative", limit); }
    void SetCappingPerGame(int limit) override { Call("setCappingPerGame", limit); }

    void AddFilter(const std::string& filter) override { Call("addFilter", filter); }
    void RemoveFilter(const std::string& filter) override { Call("removeFilter", filter); }
    std::vector<std::string> GetFilters() override { return Ask(std::vector<std::string>(), "getFilters"); }
    void SetTargetAdCampaign(const std::string& campaign_id) override {
        Call("setTargetAdCampaign", campaign_id);
    }
    std::string GetTargetAdCampaign() override { return Ask(std::string(), "getTargetAdCampaign"); }
    void LoadInterstitial() override { Call("loadInterstitial"); }
    void ShowInterstitial() override { Call("showInterstitial"); }
    void ShowCachedInterstitial() override { Call("showCachedInterstitial"); }
    void LoadInterstitialVideo() override { Call("loadInterstitialVideo"); }
    void ShowInterstitialVideo() override { Call("showInterstitialVideo"); }
    void ShowCachedInterstitialVideo() override { Call("showCachedInterstitialVideo"); }
    void LoadRewardedVideo() override { Call("loadRewardedVideo"); }
    void ShowRewardedVideo() override { Call("showRewardedVideo"); }
    void ShowCachedRewardedVideo() override { Call("showCachedRewardedVideo"); }
    void LoadPlayable() override { Call("loadPlayable"); }
    void ShowPlayable() override { Call("showPlayable"); }
    void ShowCachedPlayable() override { Call("showCachedPlayable"); }
    void LoadPanel() override { Call("loadPanel", activity, context); }
    void ShowPanel(bool animated, AdOffset offset) override;
    void HidePanel(bool animated) override { Call("hidePanel", activity, context, animated); }

    void SetInstallTrackingUrl(const std::string& url) override { Call("setInstallTrackingUrl", url); }
    void SetSingularEnabled(bool enabled) override { Call("setSingularEnabled", enabled); }
    std::optional<ConversionModel> GetConversionModel() override;
    void Print(const std::string& tag, const std::string& message) override { Call("print", tag, message); }

    // --- beyond what every platform has
    void SetIsCappingEnabled(bool enabled) { Call("setIsCappingEnabled", enabled); }
    bool GetIsCappingEnabled() { return Ask(true, "getIsCappingEnabled"); }
    void SetProductionAppId(const std::string& app_id) { Call("setProductionAppId", app_id); }
    void SetPlatformName(const std::string& name) { Call("setPlatformName", name); }

private:
    using Object = std::shared_ptr<engine::NativeObject>;

    template <class... Args>
    void Call(const char* method, const Args&... args) {
        if (nativeBridge) nativeBridge->Call(method, args...);
    }
    /// `fallback` also stands for an answer that is null.
    template <class Result, class... Args>
    Result Ask(Result fallback, const char* method, const Args&... args) {
        if (!nativeBridge) return fallback;
        return nativeBridge->Call<std::optional<Result>>(method, args...).value_or(fallback);
    }

    Object activity;
    Object context;
    Object nativeBridge;
};

}
