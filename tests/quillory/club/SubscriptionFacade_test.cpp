#include "quillory/base/club/SubscriptionFacade.h"

#include <gtest/gtest.h>

using namespace Quillory;

namespace {

class Club : public ISubscriptionPackageListener {
public:
    bool IsSubscriptionEnabled() const override { return true; }
    bool ConfigIsLoaded() const override { return true; }
    bool InterstitialAdsEnabled() const override { return false; }
    bool RewardedAdsEnabled() const override { return false; }
    bool PromoAdsEnabled() const override { return false; }
    std::string ConfigFileName() const override { return "games_data.json"; }
    void AddConfigLoadedListener(const Action& action) override { loaded.Add(action); }
    void RemoveConfigLoadedListener(const Action& action) override { loaded.Remove(action); }
    static inline Event<> loaded;
};

}

TEST(SubscriptionFacade, AnswersWithoutAClubAndThenForIt) {
    static int early = 0;
    static int late = 0;
    SubscriptionFacade::AddConfigLoadedListener({engine::Forever, [] { ++early; }});
    EXPECT_FALSE(SubscriptionFacade::IsSubscriptionEnabled() || SubscriptionFacade::ConfigIsLoaded());
    EXPECT_TRUE(SubscriptionFacade::InterstitialAdsEnabled() && SubscriptionFacade::RewardedAdsEnabled() &&
                SubscriptionFacade::PromoAdsEnabled());
    EXPECT_EQ(SubscriptionFacade::ConfigFileName(), "");

    SubscriptionFacade::SetListener(std::make_unique<Club>());
    EXPECT_TRUE(SubscriptionFacade::IsSubscriptionEnabled() && SubscriptionFacade::ConfigIsLoaded());
    EXPECT_FALSE(SubscriptionFacade::InterstitialAdsEnabled() || SubscriptionFacade::RewardedAdsEnabled() ||
                 SubscriptionFacade::PromoAdsEnabled());
    EXPECT_EQ(SubscriptionFacade::ConfigFileName(), "games_data.json");

    const Action count{engine::Forever, [] { ++late; }};
    SubscriptionFacade::AddConfigLoadedListener(count);
    Club::loaded();
    SubscriptionFacade::RemoveConfigLoadedListener(count);
    Club::loaded();
    EXPECT_EQ(late, 1);
    EXPECT_EQ(early, 0) << "added before there was a club, so dropped for good";
}
