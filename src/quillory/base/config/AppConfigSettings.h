#pragma once
#include <string>
#include <vector>

namespace engine {
class FieldVisitor;
}

namespace Quillory {

/// In which order the networks take turns for one type of ad.
struct AppConfigAdPriorities {
    std::string type;
    int campaign_id = 0;
    std::string campaign_title;
    int campaign_priority = 0;
    std::vector<int> ad_networks;

    void Fields(engine::FieldVisitor& field);
};

struct AppConfigABTestVariant {
    int variant_id = 0;
    std::string parameters;

    void Fields(engine::FieldVisitor& field);
};

/// `percentage` is a fraction of 1. Countries are separated by ";", or "ALL".
struct AppConfigABTest {
    int test_id = 0;
    double percentage = 0;
    std::string enabled_countries;
    std::vector<AppConfigABTestVariant> variants;

    void Fields(engine::FieldVisitor& field);
};

struct AppConfigABTests {
    std::string enabled_countries;
    std::vector<AppConfigABTest> tests;

    void Fields(engine::FieldVisitor& field);
};

/// What one impression of each type of ad earns, in US dollars.
struct AppConfigAdImpressionRate {
    std::string country;
    double interstitial = 0;
    double interstitial_video = 0;
    double static_ads = 0;
    double video = 0;
    double banner = 0;
    double more_apps = 0;
    double panel = 0;
    double playable = 0;

    void Fields(engine::FieldVisitor& field);
};

struct AppConfigSettingsAdImpressionRateByNetwork {
    int ad_service_id = -1;
    std::vector<AppConfigAdImpressionRate> rates_by_country;

    void Fields(engine::FieldVisitor& field);
};

/// Switches, times and keys of the services. Not all of them have a meaning for this game.
struct AppConfigSettings {
    std::vector<AppConfigAdPriorities> ad_priorities;
    AppConfigABTests ab_tests;
    std::vector<AppConfigSettingsAdImpressionRateByNetwork> ad_rates_by_ad_network;
    std::string adjust_app_token;
    bool quil_ads_debug_enabled = false;
    int quil_ads_cache_idle_timeout = 0;
    int quil_ads_cache_failed_timeout = 0;
    int quil_ads_cache_handle_timeout = 0;
    int quil_ads_connection_timeout = 0;
    std::string quil_ads_vast_url;
    int quil_ads_cache_static_limit = 0;
    int quil_ads_cache_video_limit = 0;
    int quil_ads_cache_panel_limit = 0;
    bool quil_ads_auto_cache_static_enabled = false;
    bool quil_ads_auto_cache_video_enabled = false;
    bool quil_ads_auto_cache_panel_enabled = false;
    std::string quil_ads_install_tracking_url;
    bool quil_ads_closable_video_enabled = false;
    int quil_ads_video_interstitial_duration = 0;
    bool quil_ads_capping_campaign_capping_enabled = false;
    bool quil_ads_capping_creative_capping_enabled = false;
    bool quil_ads_capping_game_capping_enabled = false;
    bool quil_ads_campaigns_in_a_row_capping_enabled = false;
    bool quil_ads_capping_creative_in_a_row_capping_enabled = false;
    bool quil_ads_capping_game_in_a_row_capping_enabled = false;
    bool quil_ads_capping_max_campaigns_per_session_capping_enabled = false;
    bool quil_ads_capping_max_creatives_per_session_capping_enabled = false;
    bool quil_ads_capping_max_game_per_session_capping_enabled = false;
    bool quil_ads_capping_campaigns_capped_by_ad_type = false;
    bool quil_ads_capping_creatives_capped_by_ad_type = false;
    bool quil_ads_capping_games_by_ad_type = false;
    int quil_ads_capping_limit_campaigns_in_a_row = 0;
    int quil_ads_capping_limit_creatives_in_a_row = 0;
    int quil_ads_capping_limit_games_in_row = 0;
    int quil_ads_capping_by_campaign_limit = 0;
    int quil_ads_capping_by_creative_limit = 0;
    int quil_ads_capping_by_game_limit = 0;
    std::string quil_ads_shared_data_suite_name;
    bool quil_ads_singular_enabled = false;
    bool quil_ads_queue_enabled = false;
    int quil_ads_queue_limit = 0;
    bool ads_enabled = false;
    bool ad_tracker_enabled = false;
    std::string ad_tracker_link;
    int branch_lock_with_video_ad_timeout = 0;
    bool branch_tracker_enabled = false;
    int branch_video_ad_count = 0;
    bool disable_external_ads = false;
    int first_ad_delay = 0;
    int first_banner_delay = 0;
    int forced_video_ad_interval = 0;
    std::string gift_box_item_frequent;
    std::string gift_box_item_infrequent;
    std::string gift_box_item_special;
    std::string gift_box_item_very_rare;
    std::string kidoz_app_token;
    bool kidoz_enabled = false;
    int kidoz_publisher_id = 0;
    bool more_apps_enabled = false;
    int next_ad_delay = 0;
    int next_banner_delay = 0;
    int ownership = 0;
    bool players_tracker_enabled = false;
    std::string privacy_policy_link;
    bool promo_tracker_enabled = false;
    int rate_dialog_interval = 0;
    int rewarded_video_reward = 0;
    bool show_privacy_policy = false;
    int show_rate_us = 0;
    bool stats_tracker_enabled = false;
    std::string target_age;
    std::string target_gender;
    bool tracker_enabled = false;
    std::string tracker_link;
    int unlock_all_video_ad_count = 0;
    std::string app_key;
    std::string flurry_app_key;
    std::string flurry_id;
    std::string ga_id;
    double ga_track_amount = 1.0;
    std::string global_ga_id;
    std::string push_notifications;
    bool override_privacy_comp = false;
    bool override_data_settings = false;
    bool override_age_settings = false;
    bool rewarded_ads_enabled = false;
    bool interstitial_ads_enabled = false;
    std::string subscription_data_url;
    std::string subscription_test_data_url;
    std::string subscription_data_url_v2;
    std::string subscription_test_data_url_v2;
    int subscription_device_limit = 0;
    std::string subscription_landing_page_link;
    bool ad_requests_tracker_enabled = false;
    std::string singular_api_key;
    std::string singular_api_secret;
    std::string soomla_app_key;
    bool super_awesome_skipable_ads = false;
    std::string fb_app_id;
    std::string fb_client_token;
    std::string app_version_live;
    std::string update_image_live;
    float ad_reward_time = 10.0;
    int sk_ad_network_controller_type = 0;
    int sk_ad_network_controller_measurement_period = 0;
    float unscaled_delta_time_cap = 5.0;
    std::string iron_source_analytics_app_key;
    std::string mintegral_api_key;
    std::string mintegral_interstitial_placement_id;
    std::string mintegral_rewarded_placement_id;
    std::string quil_pulse_config_endpoint;
    bool ga_disabled = false;
    std::string ga_disabled_countries;
    std::string ump_enabled_countries;
    std::string sfbx_app_key;
    bool allow_webview_navigation = false;
    std::string custom_game_settings;
    std::string singular_subscription_data_url;

    void Fields(engine::FieldVisitor& field);
};

}
