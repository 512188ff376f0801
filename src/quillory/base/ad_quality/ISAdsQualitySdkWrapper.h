#pragma once
#include <string_view>

namespace Quillory {

/// Starts the SDK that watches the quality of ads once a configuration was applied, and holds the
/// configuration back until then: it counts as loaded when the SDK has answered, or after five seconds.
class ISAdsQualitySdkWrapper {
public:
    /// Before the first scene.
    static void Init();

    static bool is_initialized() { return initialized; }

    /// Saved under this key, the player has one id for the SDK for good.
    static constexpr std::string_view ADS_QUALITY_UID = "soomla_uid";

private:
    static void OnAppConfigInitialized();

    static inline bool initialized = false;
};

}
