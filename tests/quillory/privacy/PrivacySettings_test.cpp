#include "quillory/base/config/PrivacySettings.h"

#include <gtest/gtest.h>

#include "engine/files/Json.h"
#include "engine/settings/Settings.h"
#include "quillory/base/ads/AdServices.h"
#include "quillory/base/config/AppConfig.h"
#include "quillory/base/privacy/PrivacyPolicyController.h"
#include "quillory/base/saved_data/SavedData.h"
#include "quillory/config/ConfigHands.h"

using namespace Quillory;

namespace {

class Privacy : public testing::Test {
protected:
    Privacy() { SavedData::Init(false); }

    static void ForceSafeValues() {
        ConfigHand::own.settings = {
            .override_privacy_comp = true, .override_data_settings = true, .override_age_settings = true};
    }
};

}

TEST_F(Privacy, ProtectsAChildOfWhomNothingIsKnown) {
    PrivacySettings::SetUserAge(30);
    PrivacySettings::SetDataCollectionConsent(true);
    PrivacySettings::Init();
    EXPECT_FALSE(PrivacySettings::age_over_kids_protection_limit);
    EXPECT_FALSE(PrivacySettings::consent_to_collect_data);
    EXPECT_EQ(PrivacySettings::user_age, 1);
    EXPECT_FALSE(PrivacySettings::is_privacy_settings_collected);
    EXPECT_FALSE(SavedData::HasKey(PrivacySettings::AGE_PRIVACY_KEY)) << "nobody waits for the settings";

    PrivacySettings::WaitForPrivacySettings(true, true);
    EXPECT_FALSE(PrivacySettings::is_privacy_init_locked) << "too late";
}

TEST_F(Privacy, OfAnAppThatAsksFirstIsSavedAndForcedValuesWin) {
    PrivacySettings::WaitForPrivacySettings(true, false);
    EXPECT_EQ(AdServices::state, AdServices::STATE_WAITING_FOR_PRIVACY_SETTINGS);
    PrivacySettings::SetAgeOverKidsProtectionLimit(true);
    PrivacySettings::SetUserAge(30);
    EXPECT_TRUE(PrivacySettings::age_over_kids_protection_limit);
    EXPECT_EQ(PrivacySettings::user_age, 30);

    ForceSafeValues();
    PrivacySettings::SetUserAge(31);
    PrivacySettings::SetDataCollectionConsent(true);
    EXPECT_EQ(PrivacySettings::user_age, 30);
    EXPECT_FALSE(PrivacySettings::consent_to_collect_data);
    EXPECT_EQ(SavedData::GetInt(PrivacySettings::AGE_PRIVACY_KEY, 0), 31);
    EXPECT_EQ(SavedData::GetInt(PrivacySettings::GAVE_CONSENT_TO_COLLECT_DATA_KEY, 0), 1);
}

TEST_F(Privacy, SavedEarlierReplacesWhatTheConfigurationForces) {
    ForceSafeValues();
    SavedData::SetInt(PrivacySettings::AGE_OVER_KIDS_PROTECTION_LIMIT_KEY, 1);
    SavedData::SetString(PrivacySettings::AGE_PRIVACY_KEY, "thirty");
    SavedData::SetInt(PrivacySettings::PRIVACY_SETTINGS_COLLECTED_KEY, 1);
    PrivacySettings::Init();
    EXPECT_TRUE(PrivacySettings::age_over_kids_protection_limit);
    EXPECT_EQ(PrivacySettings::user_age, 1) << "the saved one is no number";
    EXPECT_TRUE(PrivacySettings::is_privacy_settings_collected);
}

TEST_F(Privacy, PolicyIsThatOfThePublisherUnlessTheConfigurationHasALink) {
    engine::Settings::Replace("privacy_policy_marrowind", "https://marrowind.example/privacy.html");
    ConfigHand::own.account = AppConfig::ACCOUNT_MARROWIND;
    EXPECT_EQ(PrivacyPolicyController::GetPrivacyPolicyURL(), "https://marrowind.example/privacy.html");
    ConfigHand::own.settings = {.privacy_policy_link = "https://example.org"};
    EXPECT_EQ(PrivacyPolicyController::GetPrivacyPolicyURL(), "https://example.org");
}
