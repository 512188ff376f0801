#pragma once
#include <map>

#include "quillory/ads/quil_ads/QuilAdsEvent.h"
#include "quillory/base/ads/AdService.h"

namespace Quillory::Ads {

/// The publisher's own network in the mediation. A `QuilAds` has to be there when it starts.
///
/// Videos between scenes and those that pay a reward are one stock: what is loaded or cached for one can be
/// shown as the other.
class QuilAdsWrapper : public AdService {
public:
    QuilAdsWrapper();
    /// Load hook.
    static void Register();

    void Init() override;
    bool LoadAd(AdData& ad, const std::optional<AdPreferences>& prefs) override;
    bool ShowAd(AdData& ad) override;
    void HidePanelAd(bool animated) override;

    static inline Event<const ConversionModel&> ConversionModelUpdatedEvent;

private:
    struct Kind;
    struct Subscription;
    static const Kind interstitial, interstitialVideo, rewardedVideo, playable, panel;
    static const Kind* FindKind(std::string_view type);

    void PushSettings();
    void SubscribeToEvents();

    void OnLoaded(const Kind& kind, const std::string& message);
    void OnOpened(const Kind& kind, const std::string& message);
    void OnPanelShow(const Kind& kind, const std::string& message);
    void OnClicked(const Kind& kind, const std::string& message);
    void OnClosed(const Kind& kind, const std::string& message);
    void OnCompleted(const Kind& kind, const std::string& message);
    void OnNoFill(const Kind& kind, const std::string& message);
    void OnError(const Kind& kind, const std::string& message);
    void OnPanelError(const Kind& kind, const std::string& message);
    void OnCached(const Kind& kind, const std::string& message);
    void OnConversionModelUpdate(const QuilAdsEvent& event);
    void OnLoggedNativeMessage(const QuilAdsEvent& event);

    void TrackShow(const Kind& kind);
    void ReportLoad(const Kind& kind, const std::optional<std::string>& reason = {});

    /// The ad on the screen counts as watched.
    bool completed = false;
    /// By type.
    std::map<std::string, Ref<AdData>, std::less<>> lastAdData;
};

}
