#pragma once
#include <gmock/gmock.h>

#include "engine/Stage.h"
#include "quillory/base/ads/AdServices.h"
#include "quillory/base/config/AppConfig.h"
#include "quillory/config/ConfigHands.h"

namespace Quillory {

/// A network that does what the test says.
class FakeNetwork : public AdService {
public:
    explicit FakeNetwork(int id) { service_id = id; }

    void Init() override {
        ++starts;
        if (failsToStart) throw std::runtime_error("no licence");
        state = STATE_ENABLED;
    }
    bool LoadAd(AdData& ad, const std::optional<AdPreferences>& prefs) override {
        ++loads;
        preferences = prefs;
        ad.SetStartedLoading();
        if (answers) hasAds ? ad.SetLoaded() : ad.SetFailedToLoad();
        return true;
    }
    bool ShowAd(AdData& ad) override {
        AdService::ShowAd(ad);
        state = STATE_SHOWING_AD;
        ad.SetEmpty();
        return true;
    }
    /// Its ads stay until the test closes them.
    void Update() override {}

    bool failsToStart = false;
    bool answers = true;
    bool hasAds = true;
    int starts = 0;
    int loads = 0;
    std::optional<AdPreferences> preferences;
};

/// The mediation with a configuration that the test completes before `Start`.
class AdStage : public engine::Stage {
protected:
    AdStage() {
        ConfigHand::own.info.emplace().country = "LT";
        ConfigHand::own.settings.emplace();
        ConfigHand::own.settings->ads_enabled = true;
        ConfigHand::own.settings->rewarded_ads_enabled = true;
        ConfigHand::own.settings->interstitial_ads_enabled = true;
        ConfigHand::own.settings->next_ad_delay = 30;
    }

    FakeNetwork& AddNetwork(int id) {
        const auto network = std::make_shared<FakeNetwork>(id);
        AdServices::Register(network);
        Configure(id);
        return *network;
    }
    static AppConfigAdNetwork& Configure(int id) {
        AppConfigAdNetwork& network = ConfigHand::own.ad_networks.emplace_back();
        network.ad_network_id = id;
        network.title = "Network " + std::to_string(id);
        network.settings.enabled = true;
        network.settings.allow_no_comp = true;
        return network;
    }
    static void AddAd(const AdLocationKeyword& place, int network, std::string_view type,
                      bool enabled = true) {
        auto& ads = ConfigHand::own.ads;
        auto found = std::ranges::find(ads, place.keyword, &AppConfigLocation::keyword);
        if (found == ads.end()) found = ads.insert(found, {place.keyword, 1, {}});
        AppConfigAd& ad = found->ad.emplace_back();
        ad.ad_network_id = network;
        ad.type = type;
        ad.enabled = enabled;
    }

    /// Until the first ads have loaded.
    static void Start() {
        AdServices::Init();
        AppConfig::state = AppConfig::STATE_LOADED;
        Tick(1);
    }
    static void Tick(double seconds) {
        for (int i = 0; i < std::lround(seconds * 60); ++i) {
            RunFrames(1);
            AdServices::Update();
        }
    }

    /// What the game is told about its ads, one after the other.
    OnAdFinished Note() {
        return {engine::Forever, [this](bool completed) { told.push_back(completed); }};
    }
    std::vector<bool> told;

    const AdLocationKeyword& reward = AdLocation::KEYWORD_WATCH_AD_BUTTON;
    const AdLocationKeyword& betweenScenes = AdLocation::KEYWORD_BETWEEN_SCENES;
};

}
