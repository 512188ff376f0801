#pragma once
#include <optional>
#include <string>
#include <vector>

#include "quillory/base/config/AppConfigData.h"
#include "quillory/base/config/ServiceState.h"

namespace Quillory {

/// The app's configuration: which ads may show where, and the switches and keys of the services. It comes
/// from the first source that has a sound one: the publisher's servers, what they sent the last time, or the
/// copy packed with the app. Each run applies one.
class AppConfig {
public:
    /// Chooses the publishing account and starts to load.
    static void Init();
    /// Once a frame.
    static void Update();

    enum State {
        STATE_LOADING = 0,
        /// Set by whoever the services have to wait for, once a configuration was applied.
        STATE_LOADED = 1,
        /// No source had one. The next attempt follows half a minute later.
        STATE_FAILED = 2,
        STATE_DISABLED = 3
    };
    static inline Event<int> OnStateChanged;
    static inline ServiceState<State> state{OnStateChanged};

    /// A configuration was applied; the state is still `STATE_LOADING`.
    static inline Event<> OnConfigInitialized;

    // --- nothing before a configuration was applied
    static inline std::optional<AppConfigInfo> info;
    static inline std::optional<AppConfigSettings> settings;
    static inline std::vector<AppConfigLocation> ads;
    static inline std::vector<AppConfigAdNetwork> ad_networks;

    // --- who publishes the app, known after `Init`
    static constexpr int ACCOUNT_QUILLORY = 0;
    static constexpr int ACCOUNT_BRAMBLEKIN = 1;
    static constexpr int ACCOUNT_CORVALLO = 2;
    static constexpr int ACCOUNT_MARROWIND = 3;
    static inline int account = ACCOUNT_QUILLORY;
    /// The app's numbers at its publisher, "0" for none.
    static inline std::string production_app_id = "0";
    static inline std::string app_id = "0";
    static inline std::string platform_name = "android";
    /// The last part of the bundle identifier, with its dot.
    static inline std::string bundle_id_postfix = ".free";
    static constexpr std::string_view BUNDLE_ID_POSTFIX_FREE = ".free";
    static constexpr std::string_view BUNDLE_ID_POSTFIX_FULL = ".full";
};

}
