#include "quillory/base/club/SubscriptionFacade.h"

namespace Quillory {

namespace {
std::unique_ptr<ISubscriptionPackageListener> subscriptionListener;
}

void SubscriptionFacade::SetListener(std::unique_ptr<ISubscriptionPackageListener> listener) {
    subscriptionListener = std::move(listener);
}

bool SubscriptionFacade::IsSubscriptionEnabled() {
    return subscriptionListener && subscriptionListener->IsSubscriptionEnabled();
}

bool SubscriptionFacade::ConfigIsLoaded() {
    return subscriptionListener && subscriptionListener->ConfigIsLoaded();
}

bool SubscriptionFacade::InterstitialAdsEnabled() {
    return !subscriptionListener || subscriptionListener->InterstitialAdsEnabled();
}

bool SubscriptionFacade::RewardedAdsEnabled() {
    return !subscriptionListener || subscriptionListener->RewardedAdsEnabled();
}

bool SubscriptionFacade::PromoAdsEnabled() {
    return !subscriptionListener || subscriptionListener->PromoAdsEnabled();
}

std::string SubscriptionFacade::ConfigFileName() {
    return subscriptionListener ? subscriptionListener->ConfigFileName() : std::string();
}

void SubscriptionFacade::AddConfigLoadedListener(const Action& action) {
    if (subscriptionListener) subscriptionListener->AddConfigLoadedListener(action);
}

void SubscriptionFacade::RemoveConfigLoadedListener(const Action& action) {
    if (subscriptionListener) subscriptionListener->RemoveConfigLoadedListener(action);
}

}
