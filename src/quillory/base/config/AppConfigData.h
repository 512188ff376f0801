#pragma once
#include <optional>

#include "quillory/base/config/AppConfigSettings.h"

namespace Quillory {

/// Which app a configuration is for, and what its server knew of the device.
struct AppConfigInfo {
    std::string bundle_id;
    std::string title;
    std::string updated;
    std::string updated_readable;
    std::string production_app_id;
    std::string app_id;
    std::string app_version;
    std::string platform;
    std::string country;

    void Fields(engine::FieldVisitor& field);
};

/// One ad of a place.
struct AppConfigAd {
    int campaign_id = 0;
    int ad_id = 0;
    int ad_network_id = 0;
    int fill_rate = 0;
    int priority = 0;
    bool enabled = false;
    std::string key;
    std::string key_no_comp;
    std::string type;

    void Fields(engine::FieldVisitor& field);
};

/// A place in the game where ads may show.
struct AppConfigLocation {
    std::string keyword;
    int location_id = 0;
    std::vector<AppConfigAd> ad;

    void Fields(engine::FieldVisitor& field);
};

/// The keys with "no_comp" are for players above the age of child protection. A negative number of attempts
/// has no limit.
struct AppConfigAdNetworkSettings {
    bool enabled = false;
    std::string key1;
    std::string key2;
    std::string key3;
    std::string key1_no_comp;
    std::string key2_no_comp;
    std::string key3_no_comp;
    int test_mode = 0;
    bool allow_no_comp = false;
    int max_interstitial_attempts = -1;
    int max_interstitial_video_attempts = -1;
    int max_rewarded_video_attempts = -1;
    int max_panel_attempts = -1;
    int max_banner_attempts = -1;
    int max_in_game_attempts = -1;

    void Fields(engine::FieldVisitor& field);
};

/// An ad network that may be used.
struct AppConfigAdNetwork {
    int ad_network_id = 0;
    std::string keyword;
    std::string title;
    AppConfigAdNetworkSettings settings;

    void Fields(engine::FieldVisitor& field);
};

/// The document as servers send it, as it is cached and as it is packed with the app. One without `info` is
/// no configuration.
struct AppConfigData {
    std::optional<AppConfigInfo> info;
    std::vector<AppConfigLocation> ads;
    AppConfigSettings settings;
    std::vector<AppConfigAdNetwork> ad_networks;

    void Fields(engine::FieldVisitor& field);
};

}
