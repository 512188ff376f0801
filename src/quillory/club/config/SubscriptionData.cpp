#include "quillory/club/config/SubscriptionData.h"

namespace Quillory::Subscription {

void AppInfo::Fields(engine::FieldVisitor& field) {
    field("active", active);
    field("android", android);
    field("rew", rew);
    field("interstitial", interstitial);
    field("promo_panel", promo_panel);
    field("bundle", bundle);
}

void SubscriptionSettings::Fields(engine::FieldVisitor& field) {
    field("zeruzev_enabled", zeruzev_enabled);
    field("show_privo_visuals", show_privo_visuals);
}

void SubscriptionData::Fields(engine::FieldVisitor& field) {
    field("version", version);
    field("country", country);
    field("app_info", app_info);
    field("settings", settings);
}

}
