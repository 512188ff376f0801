#include "quillory/base/config/AppConfigSettings.h"

#include "engine/authored/Fields.h"

namespace Quillory {

void AppConfigAdPriorities::Fields(engine::FieldVisitor& field) {
    field("type", type);
    field("campaign_id", campaign_id);
    field("campaign_title", campaign_title);
    field("campaign_priority", campaign_priority);
    field("ad_networks", ad_networks);
}

void AppConfigABTestVariant::Fields(engine::FieldVisitor& field) {
    field("variant_id", variant_id);
    field("parameters", parameters);
}

void AppConfigABTest::Fields(engine::FieldVisitor& field) {
    field("test_id", test_id);
    field("percentage", percentage);
    field("enabled_countries", enabled_countries);
    field("variants", variants);
}

void AppConfigABTests::Fields(engine::FieldVisitor& field) {
    field("enabled_countries", enabled_countries);
    field("tests", tests);
}

void AppConfigAdImpressionRate::Fields(engine::FieldVisitor& field) {
    field("country", country);
    field("interstitial", interstitial);
    field("interstitial_video", interstitial_video);
    field("static", static_ads);
    field("video", video);
    field("banner", banner);
    field("more_apps", more_apps);
    field("panel", panel);
    field("playable", playable);
}

void AppConfigSettingsAdImpressionRateByNetwork::Fields(engine::FieldVisitor& field) {
    field("ad_service_id", ad_service_id);
    field("rates_by_country", rates_by_country);
}

void AppConfigSettings::Fields(engine::FieldVisitor& field) {
    field("ad_priorities", ad_priorities);
    field("ab_tests", ab_tests);
    field("ad_rates_by_ad_network", ad_rates_by_ad_network);
    field("adjust_app_token", adjust_app_token);
    field("quil_ads_debug_enabled", quil_ads_debug_enabled);
    field("quil_ads_cache_idle_timeout", quil_ads_cache_idle_timeout);
    field("quil_ads_cache_failed_timeout", quil_ads_cache_failed_timeout);
    field("quil_ads_cache_handle_timeout", quil_ads_cache_handle_timeout);
    field("quil_ads_connection_timeout", quil_ads_connection_timeout);
    field("quil_ads_vast_url", quil_ads_vast_url);
    field("quil_ads_cache_static_limit", quil_ads_cache_static_limit);
    field("quil_ads_cache_video_limit", quil_ads_cache_video_limit);
    field("quil_ads_cache_panel_limit", quil_ads_cache_panel_limit);
    field("quil_ads_auto_cache_static_enabled", quil_ads_auto_cache_static_enabled);
    field("quil_ads_auto_cache_video_enabled", quil_ads_auto_cache_video_enabled);
    field("quil_ads_auto_cache_panel_enabled", quil_ads_auto_cache_panel_enabled);
    field("quil_ads_install_tracking_url", quil_ads_install_tracking_url);
    field("quil_ads_closable_video_enabled", quil_ads_closable_video_enabled);
    field("quil_ads_video_interstitial_duration", quil_ads_video_interstitial_duration);
    field("quil_ads_capping_campaign_capping_enabled", quil_ads_capping_campaign_capping_enabled);
    field("quil_ads_capping_creative_capping_enabled", quil_ads_capping_creative_capping_enabled);
    field("quil_ads_capping_game_capping_enabled", quil_ads_capping_game_capping_enabled);
    field("quil_ads_campaigns_in_a_row_capping_enabled", quil_ads_campaigns_in_a_row_capping_enabled);
    field("quil_ads_capping_creative_in_a_row_capping_enabled",
          quil_ads_capping_creative_in_a_row_capping_enabled);
    field("quil_ads_capping_game_in_a_row_capping_enabled", quil_ads_capping_game_in_a_row_capping_enabled);
    field("quil_ads_capping_max_campaigns_per_session_capping_enabled",
          quil_ads_capping_max_campaigns_per_session_capping_enabled);
    field("quil_ads_capping_max_creatives_per_session_capping_enabled",
          quil_ads_capping_max_creatives_per_session_capping_enabled);
    field("quil_ads_capping_max_game_per_session_capping_enabled",
          quil_ads_capping_max_game_per_session_capping_enabled);
    field("quil_ads_capping_campaigns_capped_by_ad_type", quil_ads_capping_campaigns_capped_by_ad_type);
    field("quil_ads_capping_creatives_capped_by_ad_type", quil_ads_capping_creatives_capped_by_ad_type);
    field("quil_ads_capping_games_by_ad_type", quil_ads_capping_games_by_ad_type);
    field("quil_ads_capping_limit_campaigns_in_a_row", quil_ads_capping_limit_campaigns_in_a_row);
    field("quil_ads_capping_limit_creatives_in_a_row", quil_ads_capping_limit_creatives_in_a_row);
    field("quil_ads_capping_limit_games_in_row", quil_ads_capping_limit_games_in_row);
    field("quil_ads_capping_by_campaign_limit", quil_ads_capping_by_campaign_limit);
    field("quil_ads_capping_by_creative_limit", quil_ads_capping_by_creative_limit);
    field("quil_ads_capping_by_game_limit", quil_ads_capping_by_game_limit);
    field("quil_ads_shared_data_suite_name", quil_ads_shared_data_suite_name);
    field("quil_ads_singular_enabled", quil_ads_singular_enabled);
    field("quil_ads_queue_enabled", quil_ads_queue_enabled);
    field("quil_ads_queue_limit", quil_ads_queue_limit);
    field("ads_enabled", ads_enabled);
    field("ad_tracker_enabled", ad_tracker_enabled);
    field("ad_tracker_link", ad_tracker_link);
    field("branch_lock_with_video_ad_timeout", branch_lock_with_video_ad_timeout);
    field("branch_tracker_enabled", branch_tracker_enabled);
    field("branch_video_ad_count", branch_video_ad_count);
    field("disable_external_ads", disable_external_ads);
    field("first_ad_delay", first_ad_delay);
    field("first_banner_delay", first_banner_delay);
    field("forced_video_ad_interval", forced_video_ad_interval);
    field("gift_box_item_frequent", gift_box_item_frequent);
    field("gift_box_item_infrequent", gift_box_item_infrequent);
    field("gift_box_item_special", gift_box_item_special);
    field("gift_box_item_very_rare", gift_box_item_very_rare);
    field("kidoz_app_token", kidoz_app_token);
    field("kidoz_enabled", kidoz_enabled);
    field("kidoz_publisher_id", kidoz_publisher_id);
    field("more_apps_enabled", more_apps_enabled);
    field("next_ad_delay", next_ad_delay);
    field("next_banner_delay", next_banner_delay);
    field("ownership", ownership);
    field("players_tracker_enabled", players_tracker_enabled);
    field("privacy_policy_link", privacy_policy_link);
    field("promo_tracker_enabled", promo_tracker_enabled);
    field("rate_dialog_interval", rate_dialog_interval);
    field("rewarded_video_reward", rewarded_video_reward);
    field("show_privacy_policy", show_privacy_policy);
    field("show_rate_us", show_rate_us);
    field("stats_tracker_enabled", stats_tracker_enabled);
    field("target_age", target_age);
    field("target_gender", target_gender);
    field("tracker_enabled", tracker_enabled);
    field("tracker_link", tracker_link);
    field("unlock_all_video_ad_count", unlock_all_video_ad_count);
    field("app_key", app_key);
    field("flurry_app_key", flurry_app_key);
    field("flurry_id", flurry_id);
    field("ga_id", ga_id);
    field("ga_track_amount", ga_track_amount);
    field("global_ga_id", global_ga_id);
    field("push_notifications", push_notifications);
    field("override_privacy_comp", override_privacy_comp);
    field("override_data_settings", override_data_settings);
    field("override_age_settings", override_age_settings);
    field("rewarded_ads_enabled", rewarded_ads_enabled);
    field("interstitial_ads_enabled", interstitial_ads_enabled);
    field("subscription_data_url", subscription_data_url);
    field("subscription_test_data_url", subscription_test_data_url);
    field("subscription_data_url_v2", subscription_data_url_v2);
    field("subscription_test_data_url_v2", subscription_test_data_url_v2);
    field("subscription_device_limit", subscription_device_limit);
    field("subscription_landing_page_link", subscription_landing_page_link);
    field("ad_requests_tracker_enabled", ad_requests_tracker_enabled);
    field("singular_api_key", singular_api_key);
    field("singular_api_secret", singular_api_secret);
    field("soomla_app_key", soomla_app_key);
    field("super_awesome_skipable_ads", super_awesome_skipable_ads);
    field("fb_app_id", fb_app_id);
    field("fb_client_token", fb_client_token);
    field("app_version_live", app_version_live);
    field("update_image_live", update_image_live);
    field("ad_reward_time", ad_reward_time);
    field("sk_ad_network_controller_type", sk_ad_network_controller_type);
    field("sk_ad_network_controller_measurement_period", sk_ad_network_controller_measurement_period);
    field("unscaled_delta_time_cap", unscaled_delta_time_cap);
    field("iron_source_analytics_app_key", iron_source_analytics_app_key);
    field("mintegral_api_key", mintegral_api_key);
    field("mintegral_interstitial_placement_id", mintegral_interstitial_placement_id);
    field("mintegral_rewarded_placement_id", mintegral_rewarded_placement_id);
    field("quil_pulse_config_endpoint", quil_pulse_config_endpoint);
    field("ga_disabled", ga_disabled);
    field("ga_disabled_countries", ga_disabled_countries);
    field("ump_enabled_countries", ump_enabled_countries);
    field("sfbx_app_key", sfbx_app_key);
    field("allow_webview_navigation", allow_webview_navigation);
    field("custom_game_settings", custom_game_settings);
    field("singular_subscription_data_url", singular_subscription_data_url);
}

}
