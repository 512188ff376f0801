#include "quillory/club/config/LocalOverrides.h"

#include "quillory/base/saved_data/SavedData.h"

namespace Quillory::Subscription {

bool LocalOverrides::IsOn(const std::string& name) {
    return SavedData::GetInt("subscription_" + name, 0) == 1;
}

void LocalOverrides::Set(const std::string& name, bool isOn) {
    SavedData::SetInt("subscription_" + name, isOn ? 1 : 0);
}

void LocalOverrides::Apply(AppInfo& appInfo, SubscriptionSettings& settings) {
    if (!IsOn("override")) return;
    const std::pair<const char*, bool&> switches[] = {
        {"local_enabled", appInfo.active},
        {"video_ads", appInfo.rew},
        {"interstitial_ads", appInfo.interstitial},
        {"panel_ads", appInfo.promo_panel},
        {"enabled_on_android", appInfo.android},
        {"enabled_on_amazon", appInfo.amazon},
        {"enabled_on_ios", appInfo.ios},
        {"hide_in_subscription_panel", appInfo.hide_in_promo},
        {"ui_tracking_enabled", settings.ui_tracking_enabled},
        {"zeruzev_enabled", settings.zeruzev_enabled},
        {"asset_loading_disabled", appInfo.asset_loading_disabled},
        {"show_current_game_in_games_tab", settings.show_current_game_in_games_tab},
    };
    for (const auto& [name, value] : switches) value = IsOn(name);
}

}
