#include "engine/files/Files.h"
#include "engine/native/Native.h"
#include "HouseAdStage.h"
#include "quillory/ads/AdHand.h"
#include "quillory/ads/ironsource/IronSourceWrapper.h"
#include "quillory/ads/kidoz/KidozWrapper.h"
#include "quillory/ads/super_awesome/SuperAwesomeWrapper.h"
#include "quillory/base/analytics/QuilPulseListener.h"
#include "quillory/config/ConfigHands.h"

using namespace Quillory;
using testing::ElementsAre;
using testing::HasSubstr;

namespace {

/// An SDK that has every ad and says what the test tells it to, on a thread of its own.
class ScriptedSdk : public engine::NativeObject {
public:
    ScriptedSdk() {
        for (const char* name : {"onPause", "onResume", "validateIntegration", "setConfigurationProduction",
                                 "loadInterstitial", "loadRewardedVideo"})
            Method(name, [] {});
        for (const char* name : {"setConsent", "setTestMode"}) Method(name, [](bool) {});
        for (const char* name : {"setOrientation", "setCloseButton", "showInterstitial", "showRewardedVideo"})
            Method(name, [](std::string) {});
        Method("setMetaData",
               [](std::string key, std::string value) { switches += key + "=" + value + " "; });
        Method("setSegment", [](std::int64_t, std::vector<std::string>) {});
        for (const char* name : {"isInterstitialReady", "isRewardedVideoAvailable"})
            Method(name, [] { return hasAds; });
        for (const char* name : {"setSegmentListener", "setInterstitialListener", "setBannerListener",
                                 "setImpressionDataListener"})
            Method(name, [](std::shared_ptr<NativeObject>) {});
        Method("setRewardedVideoListener", [](std::shared_ptr<NativeObject> given) { video = given; });
        Method("setVideoListener", [](std::shared_ptr<NativeObject> given) { video = given; });
        Method("init", [](std::string) {});
    }

    template <class... Args>
    static void Say(const char* event, const Args&... args) {
        std::thread([&] { video->Call(event, args...); }).join();
    }

    static inline std::string switches;
    static inline bool hasAds = true;
    static inline std::shared_ptr<NativeObject> video;
};

class OutsideNetworks : public HouseAdStage {
protected:
    AdService& Begin(int id, const std::string& key = "12;4123") {
        AppConfigAdNetwork& network = Configure(id);
        network.settings.key1 = network.settings.key1_no_comp = "key";
        network.settings.key2 = network.settings.key2_no_comp = "token";
        AddAd(reward, id, "video");
        AddAd(betweenScenes, id, "interstitial");
        for (AppConfigLocation& place : ConfigHand::own.ads)
            for (AppConfigAd& ad : place.ad) ad.key = ad.key_no_comp = key;
        ConfigHand::own.settings->ad_reward_time = 60;
        Start();
        return *AdServices::ad_services.front();
    }
};

}

TEST_F(OutsideNetworks, EachPaysOnlyWhoHasWatchedToTheEnd) {
    const struct {
        void (*add)();
        int id;
    } networks[] = {{&IronSourceWrapper::Register, AdService::SERVICE_IRONSOURCE},
                    {&KidozWrapper::Register, AdService::SERVICE_KIDOZ},
                    {&SuperAwesomeWrapper::Register, AdService::SERVICE_SUPER_AWESOME}};
    for (const auto& [add, id] : networks) {
        told.clear();
        ConfigHand::own.ad_networks.clear();
        ConfigHand::own.ads.clear();
        AdHand::own.ad_services.clear();
        AdHand::own.ad_locations.clear();
        AdHand::own.unique_ads.clear();
        add();
        Begin(id);
        Run(2);
        TapAfter(6, "AdCloseButton");
        ASSERT_TRUE(AdServices::ShowAd(reward, Note())) << id;
        Run(1);
        EXPECT_THAT(told, ElementsAre(false)) << id;

        Run(4);
        ASSERT_TRUE(AdServices::ShowAd(reward, Note())) << id;
        Run(1);
        EXPECT_THAT(told, ElementsAre(false, true)) << id;
    }
}

TEST_F(OutsideNetworks, TheMediationWaitsSomeFramesForALateReward) {
    const engine::RegisteredNative<ScriptedSdk> registered(IronSourceWrapper::SDK_CLASS);
    IronSourceWrapper::Register();
    Begin(AdService::SERVICE_IRONSOURCE);
    ASSERT_TRUE(AdServices::ShowAd(reward, Note()));
    ScriptedSdk::Say("onClosed");
    Tick(2 / 60.0);
    EXPECT_TRUE(told.empty());
    ScriptedSdk::Say("onRewarded");
    Tick(0.1);
    EXPECT_THAT(told, ElementsAre(true));

    ASSERT_TRUE(AdServices::ShowAd(reward, Note()));
    ScriptedSdk::Say("onClosed");
    Tick(0.2);
    EXPECT_THAT(told, ElementsAre(true, false)) << "none came";
}

TEST_F(OutsideNetworks, TheMediationTellsItsSdkAboutChildren) {
    const engine::RegisteredNative<ScriptedSdk> registered(IronSourceWrapper::SDK_CLASS);
    constexpr const char* ForChildren =
        "do_not_sell=true is_child_directed=true is_deviceid_optout=true "
        "Google_Family_Self_Certified_SDKS=true "
        "AdMob_TFCD=true AdMob_TFUA=true AdMob_MaxContentRating=MAX_AD_CONTENT_RATING_G StagioAds_coppa=true "
        "Vungle_coppa=true InMobi_AgeRestricted=true META_Mixed_Audience=true ";
    constexpr const char* ForAdults =
        "do_not_sell=true is_child_directed=false is_deviceid_optout=false "
        "Google_Family_Self_Certified_SDKS=false AdMob_TFCD=false AdMob_TFUA=false StagioAds_coppa=false "
        "Vungle_coppa=false InMobi_AgeRestricted=false META_Mixed_Audience=false ";
    for (const bool isAdult : {false, true}) {
        PrivacyHand::own.age_over_kids_protection_limit = isAdult;
        PrivacyHand::own.consent_to_collect_data = true;
        ScriptedSdk::switches.clear();
        IronSourceWrapper network;
        AppConfigAdNetwork data;
        data.settings.key1 = data.settings.key1_no_comp = "key";
        network.SetData(data);
        network.Init();
        EXPECT_EQ(ScriptedSdk::switches, isAdult ? ForAdults : ForChildren);
        EXPECT_EQ(network.state, AdService::STATE_ENABLED);
    }
}

TEST_F(OutsideNetworks, PlacementsAreReadAsNumbers) {
    EXPECT_THAT(SuperAwesomeWrapper::ParseStringArrToIntArr({"12", "x", "", "7a", "4123"}),
                ElementsAre(12, 0, 0, 0, 4123));
    EXPECT_TRUE(SuperAwesomeWrapper::ParseStringArrToIntArr({}).empty());
}

TEST_F(OutsideNetworks, AnAdWithoutPlacementsFailsAndWaits) {
    SuperAwesomeWrapper::Register();
    Begin(AdService::SERVICE_SUPER_AWESOME, "");
    Run(1);
    const AdData& ad = *AdServices::unique_ads.front();
    EXPECT_EQ(ad.state, AdData::STATE_EMPTY);
    EXPECT_EQ(ad.attempt, 1);
    EXPECT_GT(ad.preload_timeout, 1);
}

TEST_F(OutsideNetworks, ALoadIsReportedForTheAdThatHasThatPlacement) {
    /// Notes the types of ads that were loaded.
    struct Analytics : IQuilPulseBaseListener {
        void TrackAdLoaded(const AdLoad& load) override { loaded.push_back(load.adFormat); }
        explicit Analytics(std::vector<std::string>& loaded) : loaded(loaded) {}
        std::vector<std::string>& loaded;
    };
    std::vector<std::string> loaded;
    QuilPulseListener::SetListener(std::make_unique<Analytics>(loaded));

    SuperAwesomeWrapper::Register();
    Configure(AdService::SERVICE_SUPER_AWESOME).settings.key1 = "key";
    AddAd(betweenScenes, AdService::SERVICE_SUPER_AWESOME, "interstitial");
    ConfigHand::own.ads.back().ad.back().key = "4123";
    AddAd(reward, AdService::SERVICE_SUPER_AWESOME, "video");
    ConfigHand::own.ads.back().ad.back().key = "12";
    engine::Settings::Replace("house_ads_load_seconds", 0.1);
    Start();
    Run(1);
    EXPECT_THAT(loaded, testing::UnorderedElementsAre("interstitial", "video"));
    QuilPulseListener::SetListener(nullptr);
}
