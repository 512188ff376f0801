#pragma once
#include <optional>
#include <string>
#include <vector>

#include "quillory/base/config/AppConfigData.h"
#include "quillory/base/config/ServiceState.h"

namespace Quillory {

/// What only the configuration changes. Everybody reads it in `AppConfig`, which says what it means.
struct AppConfigValues {
    std::optional<AppConfigInfo> info;
    std::optional<AppConfigSettings> settings;
    std::vector<AppConfigLocation> ads;
    std::vector<AppConfigAdNetwork> ad_networks;

    int account = 0;
    std::string production_app_id = "0";
    std::string app_id = "0";
    std::string platform_name = "android";
    std::string bundle_id_postfix = ".free";
};

/// The app's configuration: which ads may show where, and the switches and keys of the services. It comes
/// from the first source that has a sound one: the publisher's servers, what they sent the last time, or the
/// copy packed with the app. Each run applies one.
class AppConfig {
protected:
    static inline AppConfigValues own;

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
    static inline const auto& info = own.info;
    static inline const auto& settings = own.settings;
    static inline const auto& ads = own.ads;
    static inline const auto& ad_networks = own.ad_networks;
    /// The club's word counts in place of the configuration's.
    static void EnableAds(bool rewarded, bool interstitial);

    // --- who publishes the app, known after `Init`
    static constexpr int ACCOUNT_QUILLORY = 0;
    static constexpr int ACCOUNT_BRAMBLEKIN = 1;
    static constexpr int ACCOUNT_CORVALLO = 2;
    static constexpr int ACCOUNT_MARROWIND = 3;
    static inline const int& account = own.account;
    /// The app's numbers at its publisher, "0" for none.
    static inline const auto& production_app_id = own.production_app_id;
    static inline const auto& app_id = own.app_id;
    static inline const auto& platform_name = own.platform_name;
    /// The last part of the bundle identifier, with its dot.
    static inline const auto& bundle_id_postfix = own.bundle_id_postfix;
    static constexpr std::string_view BUNDLE_ID_POSTFIX_FREE = ".free";
    static constexpr std::string_view BUNDLE_ID_POSTFIX_FULL = ".full";

private:
    static Task<> LoadConfig(std::vector<std::string> config_urls);
    static Task<std::string> LoadFromFirstSource(std::vector<std::string> config_urls);
    static bool InitData(const std::string& text);
    static void Apply(AppConfigData data);
};

}
