#include "quillory/club/config/SubscriptionDisplaySettings.h"

#include "quillory/club/config/SubscriptionDataConfig.h"

namespace Quillory::Subscription {

bool SubscriptionDisplaySettings::DisplayGamePrivoAssets() {
    const auto& settings = SubscriptionDataConfig::settings;
    return displayGamePrivoAssets || (settings && settings->show_privo_visuals);
}

void SubscriptionDisplaySettings::SetDisplayGamePrivoAssets(bool display) {
    displayGamePrivoAssets = display;
}

}
