#include "quillory/base/config/PrivacySettings.h"

#include "quillory/base/config/AppConfig.h"
#include "quillory/base/logging/QuilLogger.h"
#include "quillory/base/saved_data/SavedData.h"

namespace Quillory {

namespace {

bool allowToChangePrivacySettings = false;
bool privacySettingsInitialized = false;

bool IsAgeForced() {
    const auto& settings = AppConfig::settings;
    return settings && settings->override_privacy_comp && settings->override_age_settings;
}

bool IsConsentForced() {
    const auto& settings = AppConfig::settings;
    return settings && settings->override_privacy_comp && settings->override_data_settings;
}

/// A value that was never saved, or is no number, leaves what is there.
void Restore(std::string_view key, bool& value) {
    value = SavedData::GetInt(key, value) > 0;
}

}

void PrivacySettings::Init() {
    if (IsAgeForced()) {
        own.age_over_kids_protection_limit = false;
        own.user_age = 1;
    }
    if (IsConsentForced()) own.consent_to_collect_data = false;
    if (!age_over_kids_protection_limit && consent_to_collect_data) {
        own.consent_to_collect_data = false;
        SetDataCollectionConsent(false);
    }
    Restore(AGE_OVER_KIDS_PROTECTION_LIMIT_KEY, own.age_over_kids_protection_limit);
    Restore(GAVE_CONSENT_TO_COLLECT_DATA_KEY, own.consent_to_collect_data);
    own.user_age = SavedData::GetInt(AGE_PRIVACY_KEY, user_age);
    Restore(PRIVACY_SETTINGS_COLLECTED_KEY, own.is_privacy_settings_collected);
    privacySettingsInitialized = true;
}

void PrivacySettings::WaitForPrivacySettings(bool lockPrivacyInit, bool autoShowConsentPopup) {
    if (privacySettingsInitialized)
        return QuilLogger::Log("PrivacySettings.WaitForPrivacySettings: Failed to initialize.");
    own.is_privacy_init_locked = lockPrivacyInit;
    allowToChangePrivacySettings = true;
    own.ShowNativePrivacyPopup = autoShowConsentPopup;
    WaitingBegan();
    QuilLogger::Log("PrivacySettings.WaitForPrivacySettings: Initialized successfully!");
}

void PrivacySettings::SetAgeOverKidsProtectionLimit(bool value) {
    if (!allowToChangePrivacySettings) return;
    if (!IsAgeForced()) own.age_over_kids_protection_limit = value;
    if (!AppConfig::settings && !value) {
        own.ShowNativePrivacyPopup = false;
        own.is_privacy_settings_collected = true;
    }
    SavedData::SetInt(AGE_OVER_KIDS_PROTECTION_LIMIT_KEY, value);
}

void PrivacySettings::SetDataCollectionConsent(bool value) {
    if (!allowToChangePrivacySettings) return;
    if (!IsConsentForced()) own.consent_to_collect_data = value;
    SavedData::SetInt(GAVE_CONSENT_TO_COLLECT_DATA_KEY, value);
}

void PrivacySettings::SetUserAge(int value) {
    if (!allowToChangePrivacySettings) return;
    if (!IsAgeForced()) own.user_age = value;
    SavedData::SetInt(AGE_PRIVACY_KEY, value);
}

void PrivacySettings::PrivacySettingsCollected() {
    if (!allowToChangePrivacySettings) return;
    own.is_privacy_settings_collected = true;
    SavedData::SetInt(PRIVACY_SETTINGS_COLLECTED_KEY, 1);
}

}
