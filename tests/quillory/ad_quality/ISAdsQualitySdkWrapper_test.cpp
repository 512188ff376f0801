#include "quillory/base/ad_quality/ISAdsQualitySdkWrapper.h"

#include <gmock/gmock.h>

#include "engine/native/Native.h"
#include "engine/Stage.h"
#include "quillory/base/config/AppConfig.h"
#include "quillory/base/config/PrivacySettings.h"
#include "quillory/base/main_thread/MainThreadExecutor.h"
#include "quillory/base/saved_data/SavedData.h"
#include "quillory/config/ConfigHands.h"

using engine::NativeObject;
using namespace Quillory;

namespace {

/// An SDK that leaves its answer to the test.
struct Sdk : NativeObject {
    Sdk() {
        Method("setUserConsent", [](bool) {});
        Method("initialize",
               [](std::string, std::shared_ptr<NativeObject> given) { configuration = std::move(given); });
    }
    static inline std::shared_ptr<NativeObject> configuration;
};

/// A configuration that names the SDK's key was just applied.
class AdQuality : public engine::Stage {
protected:
    AdQuality() {
        const engine::RegisteredNative<Sdk> registered{"com.adquality.sdk.AdQuality"};
        MainThreadExecutor::Init();
        SavedData::Init(false);
        ConfigHand::own.settings = {.soomla_app_key = "key"};
        ISAdsQualitySdkWrapper::Init();
    }
    ~AdQuality() override { Sdk::configuration = nullptr; }

    static auto Callback() { return Sdk::configuration->Get<std::shared_ptr<NativeObject>>("initCallback"); }
};

}

TEST_F(AdQuality, HoldsTheConfigurationBackUntilTheSdkAnswers) {
    PrivacyHand::own.age_over_kids_protection_limit = true;
    AppConfig::OnConfigInitialized();
    EXPECT_FALSE(Sdk::configuration->Get<bool>("coppa"));
    RunFor(1.2);
    Callback()->Call("adQualitySdkInitSuccess");
    EXPECT_EQ(AppConfig::state, AppConfig::STATE_LOADING);
    RunFrames(1);
    EXPECT_EQ(AppConfig::state, AppConfig::STATE_LOADED);

    AppConfig::state = AppConfig::STATE_FAILED;
    RunFor(5);
    EXPECT_EQ(AppConfig::state, AppConfig::STATE_FAILED) << "the first release counts";
}

TEST_F(AdQuality, LetsTheConfigurationGoWhenTheSdkFails) {
    AppConfig::OnConfigInitialized();
    Callback()->Call("adQualitySdkInitFailed", "NO_NETWORK", "offline");
    RunFrames(1);
    EXPECT_EQ(AppConfig::state, AppConfig::STATE_LOADED);
}

TEST_F(AdQuality, WaitsFiveSecondsForASilentSdk) {
    AppConfig::OnConfigInitialized();
    RunFor(4.9);
    EXPECT_EQ(AppConfig::state, AppConfig::STATE_LOADING);
    RunFor(0.2);
    EXPECT_EQ(AppConfig::state, AppConfig::STATE_LOADED);
}

TEST_F(AdQuality, KnowsAPlayerByOneIdForGood) {
    AppConfig::OnConfigInitialized();
    const auto id = Sdk::configuration->Get<std::string>("userId");
    EXPECT_THAT(id, testing::MatchesRegex("[A-Z0-9]{10}"));
    EXPECT_EQ(SavedData::GetString("soomla_uid", {}), id);
    EXPECT_TRUE(Sdk::configuration->Get<bool>("coppa"));
}
