#include "quillory/club/config/SubscriptionDataConfig.h"

#include "engine/files/Files.h"
#include "quillory/base/ads/AdServices.h"
#include "quillory/base/config/ABTesting.h"
#include "quillory/base/files/FileWrapper.h"
#include "quillory/club/AccountStage.h"
#include "quillory/club/config/AuthenticationConfig.h"
#include "quillory/club/texts/SubscriptionLocalizationManager.h"

namespace Quillory::Subscription {
namespace {

using testing::ElementsAre;
using testing::HasSubstr;

std::string Document(const std::string& version, const std::string& country, const std::string& others = {}) {
    return R"({"version":")" + version + R"(","country":")" + country +
           R"(","app_info":{"active":true,"android":true,"bundle":"com.quillory.app.quilspark"})" + others +
           "}";
}

class ClubConfiguration : public AccountStage {
protected:
    ClubConfiguration() {
        StartTools();
        engine::SceneObject::Create("FileWrapper").Add<FileWrapper>();
        SubscriptionDataConfig::onLoad.Add(engine::Forever, [this] { ++loads; });
        SubscriptionDataConfig::onDownload.Add(engine::Forever, [this](const auto&) { ++downloads; });
    }
    void Serve(const std::string& body) const {
        publisher.Plan("/club/api", "wrong", {{"status", "200"}, {"body", body}});
    }
    static void Cache(const std::string& text) { engine::Files::Write(Cached(), text); }
    static std::filesystem::path Cached() { return engine::DataFolder::Persistent() / "games_data.json"; }

    /// Until a configuration has been applied once more.
    void Load() {
        const int before = loads;
        if (SubscriptionDataConfig::instance) {
            SubscriptionDataConfig::TryLoadingConfig();
        } else {
            engine::SceneObject::Create("SubscriptionDataConfig").Add<SubscriptionDataConfig>();
        }
        ASSERT_TRUE(RunUntil([&] { return loads > before; }));
    }

    int loads = 0;
    int downloads = 0;
};

}

TEST_F(ClubConfiguration, ThePublishersDocumentBringsTheAddressesOfItsFunctions) {
    Load();
    EXPECT_TRUE(SubscriptionDataConfig::isLoadedFromServer &&
                SubscriptionDataConfig::subscriptionEnabledOnPlatform());
    EXPECT_EQ(SubscriptionDataConfig::country, "LT");
    EXPECT_EQ(AuthenticationConfig::Present().db_connector_silent_sign_in,
              publisher.Address() + "/club/silentSignIn");
    EXPECT_EQ(publisher.Received("/club/api").at(0).Find("query")->AsText(),
              "?bundle_id=com.quillory.app.quilspark&app_version=1.0.0&platform=android&device_language=en"
              "&abid=0&abv=0");
    SubscriptionDataConfig::TryLoadingConfig();
    RunFor(0.5);
    EXPECT_EQ(publisher.Received("/club/api").size(), 1);
}

TEST_F(ClubConfiguration, TheLatestVersionCountsAndOfEqualOnesTheFreshest) {
    struct Case {
        std::string cached, downloaded, applied, keptInCache;
    };
    for (const Case& one :
         {Case{"2.3", "2.2", "cached", "cached"}, Case{"2.3", "2.3", "downloaded", "downloaded"},
          Case{"2.9", "2.10", "downloaded", "downloaded"}, Case{"2.2.0", "2.2", "cached", "cached"},
          Case{"0.9", "0.8", "", "cached"}, Case{"latest", "0.8", "", "downloaded"}}) {
        SCOPED_TRACE(one.cached + " and " + one.downloaded);
        SubscriptionDataConfig::isLoadedFromServer = false;
        Cache(Document(one.cached, "cached"));
        Serve(Document(one.downloaded, "downloaded"));
        downloads = 0;
        Load();
        EXPECT_EQ(SubscriptionDataConfig::country, one.applied);
        EXPECT_EQ(downloads, 1);
        EXPECT_TRUE(RunUntil([&] {
            return engine::Files::Read(Cached())->find("\"country\":\"" + one.keptInCache) !=
                   std::string::npos;
        }));
    }
}

TEST_F(ClubConfiguration, WhatIsNoDocumentCountsAsNoDownloadAndTheNextAttemptAsksAgain) {
    for (const char* body :
         {"<html>Welcome to our hotel</html>", "", "{\"version\":\"\"}", "{\"version\":5}"}) {
        SCOPED_TRACE(body);
        Serve(body);
        Load();
        EXPECT_TRUE(SubscriptionDataConfig::isLoaded &&
                    SubscriptionDataConfig::subscriptionEnabledOnPlatform());
        EXPECT_FALSE(SubscriptionDataConfig::isLoadedFromServer);
        EXPECT_FALSE(std::filesystem::exists(Cached()));
    }
    publisher.Plan("/club/api", "half");
    Load();
    EXPECT_FALSE(SubscriptionDataConfig::isLoadedFromServer);
    EXPECT_EQ(downloads, 0);
    publisher.Plan("/club/api", "well");
    Load();
    EXPECT_TRUE(SubscriptionDataConfig::isLoadedFromServer);
}

TEST_F(ClubConfiguration, ItsWordOnAdsCountsWhicheverConfigurationComesFirst) {
    Serve(Document("3.0", ""));
    ConfigHand::own.settings.reset();
    Load();
    ConfigHand::own.settings =
        AppConfigSettings{.rewarded_ads_enabled = true, .interstitial_ads_enabled = true};
    AdServices::state = AdServices::STATE_ENABLED;
    AppConfig::OnConfigInitialized();
    EXPECT_FALSE(AppConfig::settings->rewarded_ads_enabled || AppConfig::settings->interstitial_ads_enabled);
    EXPECT_FALSE(SubscriptionDataConfig::showPromoPanel || SubscriptionDataConfig::RewardedAdsEnabled());
    EXPECT_EQ(AdServices::state, AdServices::STATE_DISABLED);
}

TEST_F(ClubConfiguration, DevelopersSwitchesReplaceItsOwnWhenItIsAppliedAgain) {
    Load();
    std::vector<bool> enabled;
    SubscriptionDataConfig::SubscriptionEnabledChanged.Add(engine::Forever,
                                                           [&](bool is) { enabled.push_back(is); });
    SubscriptionDataConfig::ReloadConfig();
    SavedData::SetInt("subscription_override", 1);
    SubscriptionDataConfig::ReloadConfig();
    EXPECT_THAT(enabled, ElementsAre(false, true, false));
    SavedData::SetInt("subscription_local_enabled", 1);
    SavedData::SetInt("subscription_enabled_on_android", 1);
    SavedData::SetInt("subscription_zeruzev_enabled", 1);
    SubscriptionDataConfig::ReloadConfig();
    EXPECT_TRUE(enabled.back() && SubscriptionDataConfig::settings->zeruzev_enabled);
}

TEST_F(ClubConfiguration, WaitsUntilANewPlayerHasATest) {
    ABTesting::state = ABTesting::STATE_INITIALIZING;
    engine::SceneObject::Create("SubscriptionDataConfig").Add<SubscriptionDataConfig>();
    RunFor(0.5);
    EXPECT_EQ(publisher.Received("/club/api").size(), 0);
    ABTesting::test_id = 7;
    ABTesting::state = ABTesting::STATE_ENABLED;
    ASSERT_TRUE(RunUntil([&] { return loads == 1; }));
    EXPECT_THAT(publisher.Received("/club/api").at(0).Find("query")->AsText(), HasSubstr("abid=7"));
}

TEST_F(ClubConfiguration, KeysThatItLacksSayTheirDefault) {
    const auto text = [](const char* key) { return SubscriptionLocalizationManager::GetUIValue(key); };
    Serve(Document("3.0", "",
                   R"(,"translations":{"btn_play":"Spielen","btn_games":5,"btn_profile":"","new":"?"})"));
    Load();
    EXPECT_EQ(text("btn_play"), "Spielen");
    EXPECT_EQ(text("btn_games"), "Games");
    EXPECT_EQ(text("btn_profile"), "");
    EXPECT_EQ(text("new"), "");
    SubscriptionLocalizationManager::SetUIBindings(engine::Json::Members());
    EXPECT_EQ(text("btn_play"), "Play");
}

}
