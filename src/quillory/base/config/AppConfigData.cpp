#include "quillory/base/config/AppConfigData.h"

#include "engine/authored/Fields.h"

namespace Quillory {

void AppConfigInfo::Fields(engine::FieldVisitor& field) {
    field("bundle_id", bundle_id);
    field("title", title);
    field("updated", updated);
    field("updated_readable", updated_readable);
    field("production_app_id", production_app_id);
    field("app_id", app_id);
    field("app_version", app_version);
    field("platform", platform);
    field("country", country);
}

void AppConfigAd::Fields(engine::FieldVisitor& field) {
    field("campaign_id", campaign_id);
    field("ad_id", ad_id);
    field("ad_network_id", ad_network_id);
    field("fill_rate", fill_rate);
    field("priority", priority);
    field("enabled", enabled);
    field("key", key);
    field("key_no_comp", key_no_comp);
    field("type", type);
}

void AppConfigLocation::Fields(engine::FieldVisitor& field) {
    field("keyword", keyword);
    field("location_id", location_id);
    field("ad", ad);
}

void AppConfigAdNetworkSettings::Fields(engine::FieldVisitor& field) {
    field("enabled", enabled);
    field("key1", key1);
    field("key2", key2);
    field("key3", key3);
    field("key1_no_comp", key1_no_comp);
    field("key2_no_comp", key2_no_comp);
    field("key3_no_comp", key3_no_comp);
    field("test_mode", test_mode);
    field("allow_no_comp", allow_no_comp);
    field("max_interstitial_attempts", max_interstitial_attempts);
    field("max_interstitial_video_attempts", max_interstitial_video_attempts);
    field("max_rewarded_video_attempts", max_rewarded_video_attempts);
    field("max_panel_attempts", max_panel_attempts);
    field("max_banner_attempts", max_banner_attempts);
    field("max_in_game_attempts", max_in_game_attempts);
}

void AppConfigAdNetwork::Fields(engine::FieldVisitor& field) {
    field("ad_network_id", ad_network_id);
    field("keyword", keyword);
    field("title", title);
    field("settings", settings);
}

void AppConfigData::Fields(engine::FieldVisitor& field) {
    field("info", info);
    field("ads", ads);
    field("settings", settings);
    field("ad_networks", ad_networks);
}

}
