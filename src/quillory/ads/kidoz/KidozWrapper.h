#pragma once
#include "quillory/base/ads/AdService.h"

namespace engine {
class NativeObject;
}

namespace Quillory {

/// A children's ad network, behind its SDK.
class KidozWrapper : public AdService {
public:
    static constexpr const char* SDK_CLASS = "com.quillory.kidoz.KidozBridge";

    KidozWrapper() { service_id = SERVICE_KIDOZ; }
    /// Load hook.
    static void Register();

    void SetData(const AppConfigAdNetwork& data) override;
    void Init() override;
    bool LoadAd(AdData& ad, const std::optional<AdPreferences>& prefs) override;
    bool ShowAd(AdData& ad) override;

private:
    struct Kind;
    static const Kind interstitial, rewardedVideo;
    static const Kind* FindKind(std::string_view type);

    template <const Kind& kind>
    std::shared_ptr<engine::NativeObject> Listener();

    // What the SDK tells, with a text of its own.
    template <const Kind& kind>
    void OnLoaded(const std::string& value);
    template <const Kind& kind>
    void OnFailedToLoad(const std::string& value);
    template <const Kind& kind>
    void OnFailedToShow(const std::string& value);
    template <const Kind& kind>
    void OnImpression(const std::string& value);
    template <const Kind& kind>
    void OnShown(const std::string& value);
    template <const Kind& kind>
    void OnClosed(const std::string& value);
    void OnReward(const std::string& value);

    std::shared_ptr<engine::NativeObject> sdk;
    /// The ad on the screen counts as watched.
    bool completed = false;
    std::string dev_id;
    std::string token;
    Ref<AdData> lastInterstitialLoad;
    Ref<AdData> lastRewardedLoad;
};

}
