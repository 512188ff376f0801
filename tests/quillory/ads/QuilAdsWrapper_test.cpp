#include "quillory/ads/quil_ads/QuilAdsWrapper.h"

#include "engine/files/Files.h"
#include "engine/native/Native.h"
#include "HouseAdStage.h"
#include "quillory/ads/quil_ads/QuilAds.h"
#include "quillory/config/ConfigHands.h"

using namespace Quillory;
using engine::Settings;
using Quillory::Ads::QuilAds;
using testing::ElementsAre;
using testing::IsEmpty;

namespace {

/// The own network with the library that the game has on a desktop.
class OwnNetwork : public HouseAdStage {
protected:
    OwnNetwork() {
        root.Add<QuilAds>();
        Ads::QuilAdsWrapper::Register();
        Configure(AdService::SERVICE_QUILADS);
        AddAd(reward, AdService::SERVICE_QUILADS, "video");
        AddAd(betweenScenes, AdService::SERVICE_QUILADS, "interstitial");
        AddAd(toys, AdService::SERVICE_QUILADS, "playable");
        ConfigHand::own.settings->ad_reward_time = 60;
        ConfigHand::own.settings->quil_ads_closable_video_enabled = true;
    }

    bool Show(const AdLocationKeyword& place) {
        const bool isShown = AdServices::ShowAd(place, Note());
        Run(0.2);
        return isShown;
    }
    static AdData& Ad(std::string_view type) {
        return **std::ranges::find(AdServices::unique_ads, type, &AdData::type);
    }
    static std::string Calls() {
        return engine::Files::Read(engine::DataFolder::Get() / "native/com.quillory.stagio.StagioBridge.log")
            .value_or("");
    }

    const AdLocationKeyword& toys = AdLocation::KEYWORD_TIMED_GIFT;
};

}

TEST_F(OwnNetwork, PaysExactlyWhoWatchesAFilmOfHalfAMinuteToItsEnd) {
    Start();
    Run(2);
    ASSERT_TRUE(Show(reward));
    EXPECT_THAT(told, ElementsAre(true));
    EXPECT_GT(secondsShown, 30) << "it has ended by itself";

    Run(2);
    TapAfter(12, "AdCloseButton");
    ASSERT_TRUE(Show(reward));
    EXPECT_THAT(told, ElementsAre(true, false));
    EXPECT_LT(secondsShown, 13);
    EXPECT_EQ(AdServices::rewarded_videos_shown, 2);
}

TEST_F(OwnNetwork, TheGameStandsStillUnderAnAd) {
    Start();
    Run(2);
    const double before = engine::Time::Now();
    TapAfter(5, "AdCloseButton");
    ASSERT_TRUE(Show(reward));
    EXPECT_LT(engine::Time::Now() - before, 1);
    EXPECT_EQ(AdServices::state, AdServices::STATE_ENABLED);
}

TEST_F(OwnNetwork, PaysForAToyThatWasPlayedToItsEnd) {
    Start();
    Run(2);
    double time = 0.5;
    for (const char* egg : {"Nest1", "Nest2", "Nest3"})
        for (int tap = 0; tap < 4; ++tap) TapAfter(time += 0.2, std::string(egg));
    ASSERT_TRUE(Show(toys));
    EXPECT_THAT(told, ElementsAre(true));
    EXPECT_LT(secondsShown, 10);

    Run(2);
    TapAfter(3, "AdCloseButton");
    ASSERT_TRUE(Show(toys));
    EXPECT_THAT(told, ElementsAre(true, false));
}

TEST_F(OwnNetwork, TriesAgainAfterWhatNetworksAnswer) {
    const struct {
        const char* answer;
        int attempt;
    } cases[] = {{"nofill", 1}, {"error", 0}, {"timeout", 0}};
    Start();
    Run(2);
    for (const auto& [answer, attempt] : cases) {
        Settings::Replace("house_ads_answer", answer);
        AdData& ad = Ad("video");
        ad.SetEmpty();
        ad.attempt = 0;
        ad.preload_timeout = 0;
        Run(1);
        EXPECT_EQ(ad.attempt, attempt) << answer;
        EXPECT_FALSE(AdServices::CanShowAd(reward, true)) << answer;
        Run(12);
        EXPECT_GE(ad.attempt, 1) << answer << ": a load without an ad ends after ten seconds";
    }
    Settings::Replace("house_ads_answer", "loaded");
    Run(40);
    EXPECT_TRUE(AdServices::CanShowAd(reward, true));
}

TEST_F(OwnNetwork, ShowsFromItsStoreWhileNothingElseIsLoaded) {
    ConfigHand::own.settings->quil_ads_auto_cache_video_enabled = true;
    ConfigHand::own.settings->quil_ads_cache_video_limit = 1;
    Start();
    Run(3);
    EXPECT_TRUE(Ad("video").is_ad_cached);
    EXPECT_FALSE(Ad("interstitial").is_ad_cached);

    Settings::Replace("house_ads_answer", "nofill");
    for (int i = 0; i < 3; ++i) {
        TapAfter(1, "AdCloseButton");
        EXPECT_TRUE(Show(reward)) << i;
    }
    EXPECT_THAT(Calls(), testing::HasSubstr("showCachedRewardedVideo()"));
    EXPECT_THAT(told, ElementsAre(false, false, false));
}

TEST_F(OwnNetwork, ErrorsEndAShowUnlessTheyAreTimeouts) {
    Start();
    Run(2);
    auto& network = *AdServices::ad_services.front();
    const auto tell = [&](const char* operation, const char* message) {
        engine::Native::Send(QuilAds::instance->Object().name, operation, message);
        RunFrames(1);
    };
    network.state = AdService::STATE_SHOWING_AD;
    tell("OnRewardedVideoErrorCallback", "TIMEOUT_ERROR while loading the next");
    EXPECT_EQ(network.state, AdService::STATE_SHOWING_AD);
    tell("OnRewardedVideoErrorCallback", "The film is damaged");
    EXPECT_EQ(network.state, AdService::STATE_ENABLED);
}

TEST_F(OwnNetwork, WhatIsAskedBeforeTheStartFollowsInOrder) {
    QuilAds::instance->LoadRewardedVideo();
    QuilAds::AddFilter("friends");
    QuilAds::SetTargetAdCampaign("hatching");
    bool hasAnswer = false;
    const auto ask = [&]() -> Task<> {
        EXPECT_THAT(co_await QuilAds::GetFilters(), ElementsAre("friends"));
        hasAnswer = true;
    };
    const Task<> asking = ask();
    RunFrames(2);
    EXPECT_FALSE(hasAnswer);

    Start();
    EXPECT_TRUE(hasAnswer);
    const std::string calls = Calls();
    EXPECT_EQ(calls.find("loadRewardedVideo"), calls.find("loadRewardedVideo", calls.find("init(")))
        << "nothing was loaded before the start";
    EXPECT_LT(calls.find("init("), calls.find("addFilter(\"friends\")"));
    EXPECT_LT(calls.find("addFilter"), calls.find("setTargetAdCampaign(\"hatching\")"));
}

TEST_F(OwnNetwork, KeepsOneReceiver) {
    engine::Ref<engine::SceneObject> second = engine::SceneObject::Create("Second");
    second->Add<QuilAds>();
    EXPECT_FALSE(second);
    EXPECT_EQ(&QuilAds::instance->Object(), &root);
}
