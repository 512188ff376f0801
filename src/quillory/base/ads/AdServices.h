#pragma once
#include <memory>
#include <optional>
#include <span>
#include <string>
#include <vector>

#include "quillory/base/ads/AdService.h"
#include "quillory/base/ads/Waterfall.h"
#include "quillory/base/config/PrivacySettings.h"
#include "quillory/base/config/ServiceState.h"

namespace engine {
class Camera;
}

namespace Quillory {

/// True when the ad was watched to its end.
using OnAdFinished = Callback<bool>;

/// May hold back the start of the ads.
class IAdServiceInitBlocker {
public:
    virtual ~IAdServiceInitBlocker() = default;
    virtual bool ShouldBlock() = 0;
};

/// What only the ad services change. Everybody reads it in `AdServices`, which says what it means.
struct AdFigures {
    std::vector<std::shared_ptr<AdService>> ad_services;
    std::vector<std::shared_ptr<AdData>> unique_ads;
    AdLocationList ad_locations;
    Ref<AdService> active_service;
    bool ad_services_initialized = false;

    double forced_ads_timeout = 0;
    double forced_location_branch_end_timeout = 0;
    int next_ad_delay = 0;
    int forced_location_delay = 0;

    int interstitials_shown = 0;
    int interstitial_videos_shown = 0;
    int rewarded_videos_shown = 0;
    int playables_shown = 0;
    int in_game_ads_shown = 0;
    int total_shown = 0;
};

/// Stands between the game, which asks for an ad at a place, and the ad networks. It starts the networks that
/// the configuration names, keeps their ads loaded, picks who shows one, and tells the game how it ended.
/// README.md draws its run. Main thread.
class AdServices : private PrivacySettings {
protected:
    static inline AdFigures own;

public:
    // --- showing an ad
    /// With `skipNoFill`, only where a network has an ad ready.
    static bool CanShowAd(const AdLocationKeyword& location, bool skipNoFill);
    /// The same for who asks in every frame: it tells nobody that a place was left without ads.
    static bool IsAdReady(const AdLocationKeyword& location, bool skipNoFill);
    /// Whether the timers allow an ad that nobody asked for.
    static bool CanShowForcedAd(std::string_view location);
    /// True when an ad has come up. The callback comes once, when it has gone; until then no other ad is
    /// shown. Ads on surfaces in the scene stay, and have no callback.
    static bool ShowAd(const AdLocationKeyword& location, const OnAdFinished& onAdFinishedCallback = {},
                       const AdShowParameters& parameters = {});
    /// Who would be asked for an ad, in this order. Asking uses up a network's turn.
    static AdLocationList SelectLocations(std::string_view location_keyword);
    static bool RewardedAdsEnabled();
    static void HidePanelAd(bool show_animation);
    static void HideBannerAd();
    static void InvokeImpressionEvent() { OnAdImpression(); }
    static inline Event<> OnAdImpression;

    // --- the run of things
    enum State {
        STATE_DISABLED = 0,
        STATE_LOADING_CONFIG = 1,
        STATE_WAITING_FOR_PRIVACY_SETTINGS = 2,
        STATE_ENABLED = 3,
        STATE_SHOWING_AD = 4
    };
    static inline Event<int> OnStateChange;
    /// Set to `STATE_LOADING_CONFIG`, the configuration is read again.
    static inline ServiceState<State> state{OnStateChange};

    static void Init();
    /// Once a frame.
    static void Update();
    static void OnApllicationPause(bool paused);

    // --- networks
    /// Makes a network known at load time. It starts once the configuration names it.
    static void Register(std::shared_ptr<AdService> service);
    static void AddInitBlocker(std::shared_ptr<IAdServiceInitBlocker> blocker) {
        initBlockers.push_back(blocker);
    }
    static bool IsAnyBlockerBlocking();
    static std::optional<AppConfigAdImpressionRate> GetAdImpressionRate(std::string_view country,
                                                                        int ad_service_id);

    /// Those that run, in the order of their starts.
    static inline const auto& ad_services = own.ad_services;
    /// One for each network, key and type.
    static inline const auto& unique_ads = own.unique_ads;
    static inline const auto& ad_locations = own.ad_locations;
    /// Nothing unless an ad is on the screen.
    static inline const auto& active_service = own.active_service;
    /// The configuration has been read.
    static inline const bool& ad_services_initialized = own.ad_services_initialized;

    // --- timers of ads that nobody asked for, in seconds
    static inline const double& forced_ads_timeout = own.forced_ads_timeout;
    static inline const double& forced_location_branch_end_timeout = own.forced_location_branch_end_timeout;
    /// What the timers are raised to after an ad.
    static inline const int& next_ad_delay = own.next_ad_delay;
    static inline const int& forced_location_delay = own.forced_location_delay;
    static void ResetForcedAdTimeout();
    static void ResetForcedLocationBranchEndTimeout();

    // --- ads shown in this run
    static void CountShow(std::string_view ad_type);
    static inline const int& interstitials_shown = own.interstitials_shown;
    static inline const int& interstitial_videos_shown = own.interstitial_videos_shown;
    static inline const int& rewarded_videos_shown = own.rewarded_videos_shown;
    static inline const int& playables_shown = own.playables_shown;
    static inline const int& in_game_ads_shown = own.in_game_ads_shown;
    /// Without playables and those in the scene.
    static inline const int& total_shown = own.total_shown;

    // --- what networks are told
    static void SetAdLoadPreferences(const AdPreferences& preferences) { ad_load_preferences = preferences; }
    static void SetPanelAdOffset(AdOffset offset) { panel_offset = offset; }
    static AdOffset GetPanelAdOffset() { return panel_offset; }
    /// Silences the game.
    static inline bool game_sounds_muted = false;

    /// Surfaces in the scene that can show ads.
    static void AddInGameAdUnit(Ref<InGameAdUnit> unit);
    static void RemoveInGameAdUnit(Ref<InGameAdUnit> unit);
    static std::span<const Ref<InGameAdUnit>> GetInGameAdUnits() { return in_game_ad_units; }
    static inline Event<Ref<InGameAdUnit>> OnAddInGameAdUnit;
    static inline Event<Ref<InGameAdUnit>> OnRemoveInGameAdUnit;
    /// The one that sees those surfaces; the scene's main camera unless another was set.
    static Ref<engine::Camera> MainCamera();
    static void SetMainCamera(Ref<engine::Camera> camera);
    static inline Event<Ref<engine::Camera>> OnCameraChange;

    // --- an app that asks its player about privacy, before the ads may start
    static void WaitForPrivacySettings(bool lock_privacy_init) {
        PrivacySettings::WaitForPrivacySettings(lock_privacy_init, false);
    }
    using PrivacySettings::age_over_kids_protection_limit;
    using PrivacySettings::consent_to_collect_data;
    using PrivacySettings::PrivacySettingsCollected;
    using PrivacySettings::SetAgeOverKidsProtectionLimit;
    using PrivacySettings::SetDataCollectionConsent;
    using PrivacySettings::SetUserAge;
    using PrivacySettings::UnlockPrivacyInit;
    using PrivacySettings::user_age;

    // --- for developers
    /// Test ads take the place of every network's until the configuration is read again.
    static void SetupTestAds();
    /// The same, and they may come every few seconds.
    static void ShortenTimers();
    /// This very one, whatever the timers say. Nobody is told how it ends.
    static bool ShowAd(AdData& ad);
    /// Which networks have an ad for scene changes and for the film theatre.
    static std::string GetAdsLog();
    static std::string GetAdsLogForLocation(std::string_view keyword);

private:
    static void ReadAppConfigOnceLoaded();
    static void ReadAppConfig();
    static void StartService(const AppConfigAdNetwork& network);
    static void AddConfiguredLocations();
    static void AttachServices();
    static void AddNoFillAds();
    static void KeepOneAdPerType();
    static void EndTestAds();

    static void HandleAudio();
    static void WatchShow(float dt);
    static void PreloadAds(float dt);
    static void ReportEnd();
    static void InvokeAdFinishedCallback();
    static bool IsActiveServiceShowing();

    static bool IsReadyAt(const AdLocation& location, std::string_view keyword);
    static void BeginShow(AdService& service, const AdLocationKeyword& location,
                          const OnAdFinished& callback);
    static bool IsTimeFor(std::string_view keyword);
    static void CheckIfLocationIsCorrect(const std::string& keyword);

    /// Every one that has registered, whether it runs or not.
    static inline std::vector<std::shared_ptr<AdService>> unintialized_ad_services;
    /// The networks' turns of this run that are still to come.
    static inline std::vector<AppConfigAdPriorities> ad_priorities;
    static inline std::optional<AdPreferences> ad_load_preferences;
    static inline AdOffset panel_offset;
    static inline std::vector<std::shared_ptr<IAdServiceInitBlocker>> initBlockers;
    static inline std::vector<Ref<InGameAdUnit>> in_game_ad_units;
    static inline Ref<engine::Camera> mainCamera;
    static inline float adShowingStateTimer = 0;
    static inline bool ad_completed = false;
    static inline OnAdFinished m_onAdFinishedCallback;

    /// Nothing unless test ads stand in for the networks.
    static inline std::shared_ptr<AdService> test_ads;
    /// The networks' own, meanwhile.
    static inline std::vector<std::shared_ptr<AdData>> replaced_ads;
};

}
