#pragma once
#include "quillory/base/ads/AdService.h"

namespace engine {
class NativeObject;
}

namespace Quillory {

/// Another children's ad network, behind its SDK. It knows its ads by the numbers of their placements; the
/// key of an ad lists one or more, "4123;4124".
class SuperAwesomeWrapper : public AdService {
public:
    static constexpr const char* SDK_CLASS = "com.quillory.superawesome.SuperAwesomeBridge";

    /// How the SDK numbers what happens to an ad.
    enum class Code {
        Loaded,
        Empty,
        FailedToLoad,
        AlreadyLoaded,
        Shown,
        FailedToShow,
        Clicked,
        Ended,
        Closed
    };

    SuperAwesomeWrapper() { service_id = SERVICE_SUPER_AWESOME; }
    /// Load hook.
    static void Register();

    void SetData(const AppConfigAdNetwork& data) override;
    void Init() override;
    bool LoadAd(AdData& ad, const std::optional<AdPreferences>& prefs) override;
    bool ShowAd(AdData& ad) override;

    /// A part that is no number counts as 0.
    static std::vector<int> ParseStringArrToIntArr(const std::vector<std::string_view>& parts);

private:
    struct Kind;
    static const Kind interstitial, video;
    static const Kind* FindKind(std::string_view type);

    void InterstitialEvent(int placement_id, int code);
    void RewardedVideoEvent(int placement_id, int code);
    void OnEvent(const Kind& kind, int placement_id, Code code);
    void OnLoaded(const Kind& kind, int placement_id);
    void OnShown(const Kind& kind);
    void TrackQuilpulseAdLoadEvent(int placement_id, const std::optional<std::string>& loadFailReason = {});

    /// Any of them; nothing without a key.
    std::optional<int> SelectKeyForLoad(const AdData& ad) const;
    /// The first one that has an ad, or 0.
    int SelectKeyForShow(const AdData& ad, const Kind& kind) const;

    std::shared_ptr<engine::NativeObject> sdk;
    /// The ad on the screen counts as watched.
    bool completed = false;
    std::string app_key;
};

}
