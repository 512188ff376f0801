#pragma once
#include <string_view>

#include "quillory/Quillory.h"

namespace Quillory {

/// What only the privacy settings change. Everybody reads it in `PrivacySettings`.
struct PrivacyValues {
    bool age_over_kids_protection_limit = false;
    bool consent_to_collect_data = false;
    int user_age = 1;
    bool is_privacy_settings_collected = false;
    bool is_privacy_init_locked = false;
    bool ShowNativePrivacyPopup = false;
};

/// What ad and analytics services must respect to protect children. The configuration can force the safe
/// values; an app may ask its player first, between `WaitForPrivacySettings` and `UnlockPrivacyInit`.
class PrivacySettings {
protected:
    static inline PrivacyValues own;

public:
    /// Takes the configuration's and the saved values. The configuration calls it once it was applied.
    static void Init();

    /// The ad services wait until the settings are collected and, with `lockPrivacyInit`, unlocked. Too late
    /// once `Init` has run.
    static void WaitForPrivacySettings(bool lockPrivacyInit, bool autoShowConsentPopup);
    static inline Event<> WaitingBegan;
    static void UnlockPrivacyInit() { own.is_privacy_init_locked = false; }

    // Each saves its value. They do nothing unless somebody waits for the settings, and what the
    // configuration forces wins in this run.
    static void SetAgeOverKidsProtectionLimit(bool value);
    static void SetDataCollectionConsent(bool value);
    static void SetUserAge(int value);
    static void PrivacySettingsCollected();

    static inline const bool& age_over_kids_protection_limit = own.age_over_kids_protection_limit;
    static inline const bool& consent_to_collect_data = own.consent_to_collect_data;
    static inline const int& user_age = own.user_age;
    static inline const bool& is_privacy_settings_collected = own.is_privacy_settings_collected;
    static inline const bool& is_privacy_init_locked = own.is_privacy_init_locked;
    static inline const bool& ShowNativePrivacyPopup = own.ShowNativePrivacyPopup;

    static constexpr std::string_view AGE_OVER_KIDS_PROTECTION_LIMIT_KEY = "age_over_kids_protection_limit";
    static constexpr std::string_view GAVE_CONSENT_TO_COLLECT_DATA_KEY = "gave_consent_to_collect_data";
    static constexpr std::string_view AGE_PRIVACY_KEY = "age_privacy";
    static constexpr std::string_view PRIVACY_SETTINGS_COLLECTED_KEY = "privacy_settings_collected";
};

}
