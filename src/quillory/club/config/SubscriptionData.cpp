#include "quillory/club/config/SubscriptionData.h"

namespace Quillory::Subscription {

void AppInfo::Fields(engine::FieldVisitor& field) {
    field("active", active);
    field("android", android);
    field("amazon", amazon);
    field("ios", ios);
    field("rew", rew);
    field("interstitial", interstitial);
    field("promo_panel", promo_panel);
    field("bundle", bundle);
    field("google_api_web_client_id", google_api_web_client_id);
    field("google_api_project_id", google_api_project_id);
    field("asset_loading_disabled", asset_loading_disabled);
    field("hide_in_promo", hide_in_promo);
}

void SubscriptionSettings::Fields(engine::FieldVisitor& field) {
    field("install_tracker_link", install_tracker_link);
    field("firebase_tracking_config", firebase_tracking_config);
    field("zeruzev_enabled", zeruzev_enabled);
    field("show_current_game_in_games_tab", show_current_game_in_games_tab);
    field("game_details_view_large_screenshots_enabled", game_details_view_large_screenshots_enabled);
    field("show_privo_visuals", show_privo_visuals);
    field("ui_tracking_enabled", ui_tracking_enabled);
}

void MediaFiles::Fields(engine::FieldVisitor& field) {
    field("app_assets", app_assets);
}

void SubscriptionData::Fields(engine::FieldVisitor& field) {
    field("version", version);
    field("country", country);
    field("app_info", app_info);
    field("settings", settings);
    field("firebase_endpoints", firebase_endpoints);
    field("media_files", media_files);
    field("R2_url_endpoint", R2_url_endpoint);
    field("screenshot_files", screenshot_files);
    field("vezarure_main_page", vezarure_main_page);
}

}
