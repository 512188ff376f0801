#pragma once
#include "quillory/base/ads/AdService.h"

namespace engine {
class NativeObject;
}

namespace Quillory {

/// A mediation of its own over further networks, behind its SDK: interstitials, rewarded videos and banners.
class IronSourceWrapper : public AdService {
public:
    static constexpr const char* SDK_CLASS = "com.quillory.ironsource.IronSourceBridge";

    IronSourceWrapper() { service_id = SERVICE_IRONSOURCE; }
    /// Load hook.
    static void Register();

    void SetData(const AppConfigAdNetwork& data) override;
    void OnApplicationPause(bool paused) override;
    void Init() override;
    bool LoadAd(AdData& ad, const std::optional<AdPreferences>& prefs) override;
    bool ShowAd(AdData& ad) override;
    void HideBannerAd() override;
    void Update() override;

private:
    /// Frames that a reward may come after its video was closed.
    static constexpr int WAIT_ITERATION_LIMIT = 3;

    void SetSwitches();
    void UpdateUserSegment();
    void Subscribe();
    bool LoadBanner(AdData& ad, const AdPreferences& prefs);
    bool ShowFullScreen(AdData& ad, const char* isReady, const char* show);

    // The "show" event of an ad is tracked once, by whichever comes first: the record of its impression, or a
    // second after it opened.
    Task<> TrackAdShow(std::string ad_type);
    void OnImpressionData(const std::string& record);
    void TrackShown(const std::string& ad_type, const ImpressionData* impression_data);
    /// What follows the show, with the record of its impression if that has come.
    void TrackWithImpression(std::string_view event_type, const std::string& ad_type);

    void OnSegmentReceived(const std::string& name);
    void OnInitializationCompleted();

    void OnInterstitialReady();
    void OnInterstitialLoadFailed(int code, const std::string& description);
    void OnInterstitialOpened();
    void OnInterstitialShowSucceeded();
    void OnInterstitialShowFailed();
    void OnInterstitialClicked();
    void OnInterstitialClosed();

    void OnVideoAvailable();
    void OnVideoUnavailable();
    void OnVideoLoadFailed(int code, const std::string& description);
    void OnVideoOpened();
    void OnVideoRewarded();
    void OnVideoShowFailed();
    void OnVideoClicked();
    void OnVideoClosed();

    void OnBannerLoaded();
    void OnBannerLoadFailed();
    void OnBannerClicked();
    void OnBannerPresented();
    void OnBannerDismissed();
    void OnBannerLeftApplication();

    bool IsReady(const char* question) const;

    std::shared_ptr<engine::NativeObject> sdk;
    std::string APP_KEY;
    /// The reward for the video on the screen has come.
    bool completed = false;
    bool wait_for_reward = false;
    int iteration_count = 0;
    std::string last_shown_ad_type;
    bool impression_success_event_called = false;
    /// Tells one show from the next.
    int show_number = 0;
    std::optional<ImpressionData> current_impression_data;
    Ref<AdData> lastInterstitialLoad;
    Ref<AdData> lastRewardedLoad;
};

}
