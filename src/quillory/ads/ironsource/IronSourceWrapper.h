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

    /// One that fills the screen, and the SDK's names for what is done with it.
    struct FullScreenAd {
        const std::string type;
        const char* const isReady;
        const char* const load;
        const char* const show;
        Ref<AdData> lastLoad;
    };
    FullScreenAd interstitial{std::string(AdData::TYPE_INTERSTITIAL),
                              "isInterstitialReady",
                              "loadInterstitial",
                              "showInterstitial",
                              {}};
    FullScreenAd video{std::string(AdData::TYPE_VIDEO),
                       "isRewardedVideoAvailable",
                       "loadRewardedVideo",
                       "showRewardedVideo",
                       {}};
    /// Nothing for a type that the SDK does not have.
    FullScreenAd* FullScreenAdOf(const AdData& ad);
    bool IsReady(const FullScreenAd& kind) const;
    bool Load(FullScreenAd& kind, AdData& ad);
    bool Show(const FullScreenAd& kind, AdData& ad);
    void LoadFailed(const FullScreenAd& kind, int code);
    void ShowFailed(const FullScreenAd& kind);
    /// The SDK may have given it up while the other one was on the screen.
    void DropIfGone(const FullScreenAd& kind);

    // The "show" event of an ad is tracked once, by whichever comes first: the record of its impression, or a
    // second after it opened.
    Task<> TrackAdShow(const FullScreenAd* kind);
    void OnImpressionData(const std::string& record);
    void TrackShown(const FullScreenAd& kind, const ImpressionData* impression_data);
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

    std::shared_ptr<engine::NativeObject> sdk;
    std::string APP_KEY;
    /// The reward for the video on the screen has come.
    bool completed = false;
    bool wait_for_reward = false;
    int iteration_count = 0;
    const FullScreenAd* last_shown_ad = nullptr;
    bool impression_success_event_called = false;
    /// Tells one show from the next.
    int show_number = 0;
    std::optional<ImpressionData> current_impression_data;
};

}
