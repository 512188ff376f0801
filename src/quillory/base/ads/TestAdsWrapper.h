#pragma once
#include "quillory/base/ads/AdService.h"

namespace Quillory {

/// A network of our own whose ads always load, and show as a screen of the app. `TestAdsController` has to be
/// there when it starts.
class TestAdsWrapper : public AdService {
public:
    TestAdsWrapper();
    /// Load hook: offers test ads to every configuration that names them.
    static void Register();

    void Init() override;
    bool LoadAd(AdData& ad, const std::optional<AdPreferences>& prefs) override;
    bool ShowAd(AdData& ad) override;
    void HidePanelAd(bool animated) override;
    /// A test ad stays as long as it likes.
    void Update() override;

    /// How a configuration names this network.
    static AppConfigAdNetwork GetAdnetworkParameters();

private:
    static constexpr double RandomLoadTime = 0.5;
    static constexpr int TRIES_LIMIT = 5;

    Task<> FinishLoading(Ref<AdData> ad);
    void TryShowAd();
    void EventAdClosed(bool completed) { AdCompleted(completed); }

    bool try_show_ad = false;
    int tries_counter = 0;
};

}
