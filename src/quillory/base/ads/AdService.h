#pragma once
#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "quillory/base/ads/AdData.h"
#include "quillory/base/ads/AdNetworkIds.h"
#include "quillory/base/ads/AdPreferences.h"
#include "quillory/base/ads/ImpressionData.h"
#include "quillory/base/config/AppConfigData.h"

namespace Quillory {

/// An ad network as the mediation knows it: each one derives its adapter from this. The mediation asks for
/// loads and shows, the adapter answers through the operations for adapters. Main thread.
class AdService : public engine::Referable, public AdNetworkIds {
public:
    /// Disabled is one that has not started, or is not usable.
    enum State { STATE_DISABLED = 0, STATE_ENABLED = 1, STATE_SHOWING_AD = 2 };

    static constexpr std::string_view EVENT_INITIALIZED = "initialized";
    static constexpr std::string_view EVENT_REQUEST = "request";
    static constexpr std::string_view EVENT_LOADED = "load";
    static constexpr std::string_view EVENT_SHOW = "show";
    static constexpr std::string_view EVENT_CLICK = "click";
    static constexpr std::string_view EVENT_FINISHED = "finished";

    AdService();

    // --- for the mediation
    /// Takes the network's entry of the configuration, before `Init` and with every later reading.
    virtual void SetData(const AppConfigAdNetwork& data);
    virtual void LogSDKVersions() {}
    virtual std::vector<std::string> GetVersions() const { return {}; }
    /// Enables the service once its network can be used. What it throws leaves the network out.
    virtual void Init() {}
    virtual void OnApplicationPause(bool /*paused*/) {}
    /// Every frame. By itself it ends a show that hangs.
    virtual void Update();

    /// False when this ad is not loaded here, or is under way already.
    virtual bool LoadAd(AdData& /*ad*/, const std::optional<AdPreferences>& /*prefs*/) { return true; }
    /// False when the ad is not ready. Overrides call this one first.
    virtual bool ShowAd(AdData& ad);
    virtual bool ShowInGameAd(AdData& ad, const AdShowParameters& parameters);
    virtual void HidePanelAd(bool /*animated*/) {}
    virtual void HideBannerAd() {}

    virtual void OnAddInGameAdUnit(Ref<InGameAdUnit> /*unit*/) {}
    virtual void OnRemoveInGameAdUnit(Ref<InGameAdUnit> /*unit*/) {}

    bool CanShowAd(const AdData& /*ad*/) const { return state == STATE_ENABLED; }
    void SetAdImpressionRate(std::optional<AppConfigAdImpressionRate> rate) {
        ad_impression_rate = std::move(rate);
    }

    // --- for adapters: no key stands for every key
    using Key = std::optional<std::string_view>;
    void SetAdLoaded(Key key, std::string_view type);
    void SetAdCached(Key key, std::string_view type);
    void SetAdEmpty(Key key, std::string_view type);
    void SetAdFailedToLoad(Key key, std::string_view type);
    /// -1 without such an ad.
    int GetAdState(Key key, std::string_view type) const;

    void AdStarted() { ad_started = true; }
    /// The ad has left the screen. Who watched it for longer than `RewardTime` is rewarded all the same.
    void AdCompleted(bool completed);

    /// Seconds after which an ad counts as watched, whoever ended it.
    static float RewardTime();

    /// What an ad of this type earns in the player's country.
    std::optional<double> TryGetImpressionRate(std::string_view ad_type) const;
    /// The same as a record, for networks that give none themselves.
    std::optional<ImpressionData> GetImpressionData(const std::string& ad_platform,
                                                    const std::string& ad_type) const;
    /// Counts an event and tells the analytics. Those without a type or a network's title are dropped.
    void TrackEvent(std::string_view event_type, const AdLocation* location, const std::string& ad_type,
                    const ImpressionData* impression_data, bool track_to_third_parties);
    void UpdateSessionAdStats(std::string_view event_type, std::string_view ad_type);
    /// Tells the analytics how a load ended; without a reason it went well. Nothing for no ad.
    void TrackQuilpulseAdLoadEvent(Ref<AdData> ad, const std::optional<std::string>& loadFailReason = {});

    State state = STATE_DISABLED;
    std::string title;
    int service_id = 0;
    std::vector<std::shared_ptr<AdData>> ads;
    Ref<AdLocation> location_showing;
    Ref<AdData> ad_showing;
    bool ad_started = false;
    /// The last show earned its reward.
    bool ad_completed = false;
    static constexpr float AD_FAILED_TIMEOUT_ANDROID = 5;
    float ad_failed_timeout = AD_FAILED_TIMEOUT_ANDROID;
    /// In real time.
    double ad_show_start = 0;

    // How many loads of one type may fail in a row; negative for any number.
    int max_interstitial_attempts = 0;
    int max_interstitial_video_attempts = 0;
    int max_rewarded_video_attempts = 0;
    int max_panel_attempts = 0;
    int max_banner_attempts = 0;
    int max_in_game_attempts = 0;
    bool test_mode = false;
    std::optional<AppConfigAdImpressionRate> ad_impression_rate;

private:
    void ForEachAd(Key key, std::string_view type, void (AdData::*change)());
};

}
