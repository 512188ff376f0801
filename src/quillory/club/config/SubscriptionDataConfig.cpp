#include "quillory/club/config/SubscriptionDataConfig.h"

#include "engine/files/Content.h"
#include "engine/files/Record.h"

namespace Quillory::Subscription {

namespace {

constexpr const char* PACKAGED_DOCUMENT = "subscription_games_data.json";

SubscriptionData ReadPackaged() {
    const auto text = engine::ReadPackagedText(PACKAGED_DOCUMENT);
    if (!text) throw std::runtime_error(std::string(PACKAGED_DOCUMENT) + " was not packed with the app");
    return engine::ReadRecord<SubscriptionData>(*text);
}

}

void SubscriptionDataConfig::TryLoadingConfig() {
    if (!isLoaded) engine::Guarded("the club's configuration", [] { Apply(ReadPackaged()); });
}

void SubscriptionDataConfig::ReloadConfig() {
    if (isLoadedFromServer) engine::Guarded("the club's configuration", [] { Apply(ReadPackaged()); });
}

void SubscriptionDataConfig::Apply(const SubscriptionData& document) {
    appInfo = document.app_info;
    settings = document.settings;
    isLoaded = true;
    rewardedAdsEnabled = appInfo->rew;
    showPromoPanel = appInfo->promo_panel;
    SetEnabledOnPlatform(appInfo->active && appInfo->android);
    onLoad();
}

bool SubscriptionDataConfig::subscriptionEnabledOnPlatform() {
    if (!enabledOnPlatform) ReadLocalSwitches();
    return enabledOnPlatform.value_or(false);
}

bool SubscriptionDataConfig::RewardedAdsEnabled() {
    if (!rewardedAdsEnabled) ReadLocalSwitches();
    return rewardedAdsEnabled.value_or(false);
}

void SubscriptionDataConfig::SetEnabledOnPlatform(bool isEnabled) {
    if (enabledOnPlatform == isEnabled) return;
    enabledOnPlatform = isEnabled;
    SubscriptionEnabledChanged(isEnabled);
}

void SubscriptionDataConfig::ReadLocalSwitches() {
    engine::Guarded("the club's configuration", [] {
        const AppInfo info = ReadPackaged().app_info;
        rewardedAdsEnabled = info.rew;
        if (info.active) SetEnabledOnPlatform(info.android);
    });
}

}
