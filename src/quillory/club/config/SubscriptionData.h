#pragma once
#include <string>
#include <vector>

#include "quillory/club/config/AuthenticationConfig.h"
#include "quillory/club/config/VezaRureTabAssets.h"

namespace Quillory::Subscription {

/// What the club's configuration says of this app.
struct AppInfo {
    /// The club is set up for the app, and on which platforms.
    bool active = false;
    bool android = false;
    bool amazon = false;
    bool ios = false;
    // What the club allows the app's ads.
    bool rew = false;
    bool interstitial = false;
    bool promo_panel = false;
    /// The app that the document was made for.
    std::string bundle;
    /// As whom parents sign in with Google.
    std::string google_api_web_client_id;
    std::string google_api_project_id;
    /// The catalogue stays as it is.
    bool asset_loading_disabled = false;
    bool hide_in_promo = false;

    void Fields(engine::FieldVisitor& field);
};

/// Switches of the panel.
struct SubscriptionSettings {
    /// Whoever installs the app through the club is counted here.
    std::string install_tracker_link;
    /// The JSON of a `SubscriptionEventsConfig`.
    std::string firebase_tracking_config;
    /// The web tab has something to show.
    bool zeruzev_enabled = false;
    /// The catalogue has the running app, too.
    bool show_current_game_in_games_tab = false;
    bool game_details_view_large_screenshots_enabled = false;
    bool show_privo_visuals = false;
    bool ui_tracking_enabled = false;

    void Fields(engine::FieldVisitor& field);
};

struct MediaFiles {
    /// The archive of the catalogue.
    std::string app_assets;
    void Fields(engine::FieldVisitor& field);
};

/// The club's configuration. Its texts are read one by one, see `SubscriptionLocalizationManager`.
struct SubscriptionData {
    std::string version;
    std::string country;
    AppInfo app_info;
    SubscriptionSettings settings;
    AuthenticationConfig firebase_endpoints;
    MediaFiles media_files;
    /// Tells the links of screenshots.
    std::string R2_url_endpoint;
    /// Such as "12_3": the third archive of game 12.
    std::vector<std::string> screenshot_files;
    VezaRureTabAssets vezarure_main_page;

    void Fields(engine::FieldVisitor& field);
};

}
