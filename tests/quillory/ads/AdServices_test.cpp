#include "quillory/base/ads/AdServices.h"

#include "engine/log/Log.h"
#include "engine/sound/AudioListener.h"
#include "quillory/ads/AdHand.h"
#include "quillory/ads/AdStage.h"
#include "quillory/base/analytics/QuilPulseListener.h"

using namespace Quillory;
using engine::AudioListener;
using testing::Contains;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;

namespace {
class AdServicesTest : public AdStage {};
}

TEST_F(AdServicesTest, StartsTheNetworksThatTheConfigurationNames) {
    FakeNetwork& good = AddNetwork(17);
    Configure(17).title = "Named twice";
    FakeNetwork& broken = AddNetwork(7);
    broken.failsToStart = true;
    FakeNetwork& off = AddNetwork(4);
    ConfigHand::own.ad_networks.back().settings.enabled = false;
    FakeNetwork& forChildrenOnly = AddNetwork(3);
    ConfigHand::own.ad_networks.back().settings.allow_no_comp = false;
    PrivacyHand::own.age_over_kids_protection_limit = true;
    AddAd(reward, 17, "video");
    AddAd(betweenScenes, 7, "interstitial");

    engine::Log::KeepLines();
    Start();
    EXPECT_EQ(AdServices::state, AdServices::STATE_ENABLED);
    EXPECT_EQ(good.starts, 1);
    EXPECT_EQ(good.title, "Named twice");
    EXPECT_EQ(off.starts + forChildrenOnly.starts, 0);
    EXPECT_THAT(engine::Log::TakeLines(),
                Contains(HasSubstr("Failed to add ad service ID: Network 7 with error: no licence")));
    EXPECT_TRUE(AdServices::CanShowAd(reward, true));
    EXPECT_FALSE(AdServices::CanShowAd(betweenScenes, true));
}

TEST_F(AdServicesTest, LoadsAreToldWhatTheAppPrefersIfItSaidSo) {
    FakeNetwork& network = AddNetwork(17);
    network.hasAds = false;
    AddAd(reward, 17, "video");
    Start();
    EXPECT_EQ(network.loads, 1);
    EXPECT_FALSE(network.preferences);
    AdServices::SetAdLoadPreferences({.banner_position = BannerPosition::BOTTOM});
    Tick(4);
    EXPECT_EQ(network.preferences.value().banner_position, BannerPosition::BOTTOM);
}

TEST_F(AdServicesTest, WithoutANetworkThereAreNoAds) {
    Configure(17);
    AddAd(reward, 17, "video");
    Start();
    EXPECT_EQ(AdServices::state, AdServices::STATE_DISABLED);
    EXPECT_FALSE(AdServices::ShowAd(reward, Note()));
    Tick(1);
    EXPECT_THAT(told, IsEmpty());
}

TEST_F(AdServicesTest, WaitsForThePrivacySettings) {
    AddNetwork(17);
    AddAd(reward, 17, "video");
    AdServices::WaitForPrivacySettings(true);
    Start();
    EXPECT_EQ(AdServices::state, AdServices::STATE_WAITING_FOR_PRIVACY_SETTINGS);
    AdServices::PrivacySettingsCollected();
    Tick(0.1);
    EXPECT_EQ(AdServices::state, AdServices::STATE_WAITING_FOR_PRIVACY_SETTINGS);
    AdServices::UnlockPrivacyInit();
    Tick(0.1);
    EXPECT_EQ(AdServices::state, AdServices::STATE_ENABLED);
}

TEST_F(AdServicesTest, TellsTheGameOnceHowItsAdEnded) {
    FakeNetwork& network = AddNetwork(17);
    AddAd(reward, 17, "video");
    AddAd(betweenScenes, 17, "interstitial");
    Start();
    for (const bool completed : {true, false}) {
        ASSERT_TRUE(AdServices::ShowAd(reward, {engine::Forever, [&](bool isRewarded) {
                                                    told.push_back(isRewarded);
                                                    EXPECT_FALSE(AdServices::ShowAd(reward))
                                                        << "not from within";
                                                }}));
        EXPECT_FALSE(AdServices::ShowAd(reward, Note())) << "one at a time";
        Tick(3);
        EXPECT_EQ(AudioListener::Volume(), 0);
        EXPECT_THAT(told, IsEmpty());

        network.AdCompleted(completed);
        Tick(0.1);
        EXPECT_THAT(std::exchange(told, {}), ElementsAre(completed));
        EXPECT_EQ(AudioListener::Volume(), 1);
        EXPECT_FALSE(AdServices::CanShowAd(betweenScenes, false)) << "no second ad right after the first";
    }
    Tick(31);
    EXPECT_TRUE(AdServices::CanShowAd(betweenScenes, false));
}

TEST_F(AdServicesTest, AnAdThatWasGivenUpStillTellsItsEnd) {
    FakeNetwork& network = AddNetwork(17);
    AddAd(reward, 17, "video");
    Start();
    // Who hears late may ask for the next ad at once.
    AdServices::ShowAd(reward, {engine::Forever, [this](bool completed) {
                                    told.push_back(completed);
                                    EXPECT_TRUE(AdServices::ShowAd(reward, Note()));
                                }});
    Tick(62);
    EXPECT_EQ(AdServices::state, AdServices::STATE_ENABLED);
    EXPECT_TRUE(AdServices::active_service);
    EXPECT_THAT(told, IsEmpty());

    network.ads.front()->SetLoaded();
    network.AdCompleted(true);
    Tick(0.1);
    EXPECT_THAT(told, ElementsAre(true));
    EXPECT_EQ(AdServices::state, AdServices::STATE_SHOWING_AD);
    network.AdCompleted(false);
    Tick(0.1);
    EXPECT_THAT(told, ElementsAre(true, false));
}

TEST_F(AdServicesTest, AdsThatAreSwitchedOffWhileOneShowsPayNothing) {
    FakeNetwork& network = AddNetwork(17);
    AddAd(reward, 17, "video");
    Start();
    AdServices::ShowAd(reward, Note());
    network.AdCompleted(true);
    Tick(0.1);
    AdServices::ShowAd(reward, Note());
    AdServices::state = AdServices::STATE_DISABLED;
    Tick(1);
    EXPECT_THAT(told, ElementsAre(true, false));
}

TEST_F(AdServicesTest, LoadsAgainLaterAndNotForEver) {
    FakeNetwork& network = AddNetwork(17);
    ConfigHand::own.ad_networks.back().settings.max_rewarded_video_attempts = 3;
    network.hasAds = false;
    AddAd(reward, 17, "video");
    Start();
    EXPECT_EQ(network.loads, 1);
    Tick(2.5);
    EXPECT_EQ(network.loads, 2);
    Tick(5.5);
    EXPECT_EQ(network.loads, 2);
    Tick(60);
    EXPECT_EQ(network.loads, 3);
}

TEST_F(AdServicesTest, ALoadWithoutAnAnswerFailsAfterTenSeconds) {
    FakeNetwork& network = AddNetwork(17);
    network.answers = false;
    AddAd(reward, 17, "video");
    Start();
    Tick(8.5);
    EXPECT_EQ(network.GetAdState(std::nullopt, "video"), AdData::STATE_LOADING);
    Tick(1);
    EXPECT_EQ(network.GetAdState(std::nullopt, "video"), AdData::STATE_EMPTY);
}

TEST_F(AdServicesTest, ReadAgainTheConfigurationListsEachAdOnce) {
    FakeNetwork& network = AddNetwork(17);
    AddAd(reward, 17, "video");
    AddAd(betweenScenes, 17, "video");
    Start();
    AdServices::state = AdServices::STATE_LOADING_CONFIG;
    Tick(0.1);
    EXPECT_THAT(network.ads, testing::SizeIs(1));
    EXPECT_EQ(network.starts, 1);
}

TEST_F(AdServicesTest, SaysWhereAnAdMayShow) {
    AddNetwork(17);
    for (const auto* place :
         {&reward, &betweenScenes, &AdLocation::KEYWORD_BRANCH_END, &AdLocation::KEYWORD_MAP_PANEL})
        AddAd(*place, 17, place == &reward ? "video" : "interstitial");
    const auto where = [&] {
        std::vector<std::string> places;
        for (const auto* place : AdLocation::all_locations)
            if (AdServices::CanShowAd(*place, true)) places.push_back(place->keyword);
        return places;
    };
    Start();
    EXPECT_THAT(where(), ElementsAre("between_scenes", "forced", "map_panel", "watch_ad_button"));
    AdHand::own.forced_location_branch_end_timeout = 0;
    EXPECT_THAT(where(), ElementsAre("between_scenes", "map_panel", "watch_ad_button"));
    AdHand::own.forced_ads_timeout = 0;
    EXPECT_THAT(where(), ElementsAre("map_panel", "watch_ad_button"));
    ConfigHand::own.settings->rewarded_ads_enabled = false;
    EXPECT_THAT(where(), ElementsAre("map_panel"));
    ConfigHand::own.settings->interstitial_ads_enabled = false;
    EXPECT_THAT(where(), IsEmpty());
    ConfigHand::own.settings->rewarded_ads_enabled = true;
    ConfigHand::own.settings->interstitial_ads_enabled = true;
    ConfigHand::own.bundle_id_postfix = ".full";
    EXPECT_THAT(where(), ElementsAre("map_panel"));
}

TEST_F(AdServicesTest, APlaceWithoutAnAdReportsItAndShowsNothing) {
    FakeNetwork& network = AddNetwork(17);
    network.hasAds = false;
    AddAd(reward, 17, "video");
    AddAd(AdLocation::KEYWORD_START_PANEL, 17, "panel", false);
    Start();
    EXPECT_FALSE(AdServices::CanShowAd(reward, true));
    EXPECT_TRUE(AdServices::CanShowAd(reward, false));

    engine::Log::KeepLines();
    for (int i = 0; i < 5; ++i) EXPECT_FALSE(AdServices::ShowAd(reward, Note()));
    EXPECT_FALSE(AdServices::ShowAd(AdLocation::KEYWORD_START_PANEL));
    EXPECT_THAT(
        engine::Log::TakeLines(),
        ElementsAre(HasSubstr("No Fill for 'watch_ad_button' location"),
                    HasSubstr("App config does not contain any enabled ads for 'start_panel' keyword")));
}
