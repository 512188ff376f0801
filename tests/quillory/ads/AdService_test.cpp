#include "quillory/base/ads/AdService.h"

#include "quillory/ads/AdStage.h"
#include "quillory/base/saved_data/SavedData.h"

using namespace Quillory;

namespace {

class AdServiceTest : public AdStage {
protected:
    std::shared_ptr<AdData> AddAd(std::string key, std::string type) {
        network.ads.push_back(std::make_shared<AdData>(7, key, "", type, nullptr));
        network.ads.back()->SetAdService(network);
        return network.ads.back();
    }
    AdService network;
};

}

TEST_F(AdServiceTest, EachFailureDoublesTheDelayAndASuccessEndsIt) {
    const auto ad = AddAd("a", "video");
    for (const double delay : {3, 6, 12}) {
        ad->SetStartedLoading();
        RunFor(0.5);
        ad->SetFailedToLoad();
        EXPECT_EQ(ad->preload_timeout, delay);
        EXPECT_NEAR(ad->load_time, 500, 1);
    }
    ad->SetLoaded();
    ad->SetEmpty();
    EXPECT_EQ(ad->preload_timeout, 0);
}

TEST_F(AdServiceTest, NeitherAMonthWithoutAnAnswerNorAHundredFailuresUpsetItsNumbers) {
    const auto ad = AddAd("a", "video");
    ad->SetStartedLoading();
    ad->load_start -= 31 * 86400;
    for (int i = 0; i < 100; ++i) ad->SetFailedToLoad();
    EXPECT_EQ(ad->load_time, std::numeric_limits<int>::max());
    EXPECT_GT(ad->preload_timeout, 365 * 86400.0 / 10);
}

TEST_F(AdServiceTest, AnswersGoToAllAdsOfATypeOrToOneKey) {
    const auto first = AddAd("a", "video"), second = AddAd("b", "video"), other = AddAd("a", "interstitial");
    network.SetAdLoaded("b", "video");
    EXPECT_EQ(network.GetAdState(std::nullopt, "video"), AdData::STATE_EMPTY);
    network.SetAdLoaded(std::nullopt, "video");
    EXPECT_EQ(first->state, AdData::STATE_LOADED);
    EXPECT_EQ(second->state, AdData::STATE_LOADED);
    EXPECT_EQ(other->state, AdData::STATE_EMPTY);
    EXPECT_EQ(network.GetAdState("c", "video"), -1);
}

TEST_F(AdServiceTest, RewardsWhoWatchedLongEnoughOrToTheEnd) {
    ConfigHand::own.settings->ad_reward_time = 2;
    const auto ad = AddAd("a", "video");
    const struct {
        double seconds;
        bool completed;
        bool isRewarded;
    } cases[] = {{1, false, false}, {1, true, true}, {1.5, false, false}, {2.5, false, true}};
    for (const auto& [seconds, completed, isRewarded] : cases) {
        network.ShowAd(*ad);
        RunFor(seconds);
        network.AdCompleted(completed);
        EXPECT_EQ(network.ad_completed, isRewarded) << seconds << " s";
    }
}

TEST_F(AdServiceTest, CountsEveryEventButShowsOnlyOfTheirType) {
    SavedData::Init(false);
    const auto counted = [] { return SavedData::GetInt("total_ads_finished", 0); };
    network.TrackEvent("load", nullptr, "video", nullptr, true);
    EXPECT_EQ(counted(), 0) << "without a title";
    network.title = "Network";
    network.TrackEvent("request", nullptr, "video", nullptr, true);
    EXPECT_EQ(counted(), 0) << "requests are not tracked";
    network.TrackEvent("load", nullptr, "video", nullptr, true);
    network.TrackEvent("show", nullptr, "video", nullptr, true);
    network.TrackEvent("show", nullptr, "playable", nullptr, true);
    EXPECT_EQ(counted(), 3);
    EXPECT_EQ(AdServices::rewarded_videos_shown, 1);
    EXPECT_EQ(AdServices::playables_shown, 1);
    EXPECT_EQ(AdServices::total_shown, 1);
}

TEST_F(AdServiceTest, KnowsWhatItsAdsEarnInACountry) {
    const auto rate = [](std::string country, double video) {
        AppConfigAdImpressionRate rate;
        rate.country = country;
        rate.video = video;
        return rate;
    };
    ConfigHand::own.settings->ad_rates_by_ad_network = {{3, {rate("lt", 9)}},
                                                        {7, {rate("All", 1), rate("DE;lt", 2)}}};
    const auto earned = [&](std::string_view country, int network) {
        this->network.SetAdImpressionRate(AdServices::GetAdImpressionRate(country, network));
        return this->network.TryGetImpressionRate("video");
    };
    EXPECT_EQ(earned("LT", 7), 2);
    EXPECT_EQ(earned("FR", 7), 1);
    EXPECT_EQ(this->network.TryGetImpressionRate("in_game"), std::nullopt);
    EXPECT_EQ(earned("FR", 3), std::nullopt);
}
