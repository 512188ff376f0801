#pragma once
#include "quillory/base/config/AppConfig.h"
#include "quillory/base/config/PrivacySettings.h"

namespace Quillory {

/// What only the configuration changes, for tests that bring their own.
struct ConfigHand : AppConfig {
    using AppConfig::own;
};

/// The same for the privacy settings.
struct PrivacyHand : PrivacySettings {
    using PrivacySettings::own;
};

}
