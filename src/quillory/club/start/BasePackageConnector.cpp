#include "quillory/club/start/BasePackageConnector.h"

#include "quillory/club/analytics/SubscriptionABTesting.h"
#include "quillory/club/config/SubscriptionDataConfig.h"
#include "quillory/club/start/ClubReports.h"

namespace Quillory::Subscription {

void BasePackageConnector::Init() {
    SubscriptionFacade::SetListener(std::make_unique<BasePackageConnector>());
    ClubReports::Init();
    SubscriptionABTesting::Init();
}

bool BasePackageConnector::IsSubscriptionEnabled() const {
    return SubscriptionDataConfig::subscriptionEnabledOnPlatform();
}

bool BasePackageConnector::ConfigIsLoaded() const {
    return SubscriptionDataConfig::isLoadedFromServer;
}

bool BasePackageConnector::RewardedAdsEnabled() const {
    return SubscriptionDataConfig::RewardedAdsEnabled();
}

bool BasePackageConnector::PromoAdsEnabled() const {
    return SubscriptionDataConfig::showPromoPanel;
}

void BasePackageConnector::AddConfigLoadedListener(const Action& action) {
    SubscriptionDataConfig::onLoad.Add(action);
}

void BasePackageConnector::RemoveConfigLoadedListener(const Action& action) {
    SubscriptionDataConfig::onLoad.Remove(action);
}

}
