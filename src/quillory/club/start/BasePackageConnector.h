#pragma once
#include "quillory/base/club/SubscriptionFacade.h"

namespace Quillory::Subscription {

/// Answers the base packages for the club.
class BasePackageConnector : public ISubscriptionPackageListener {
public:
    /// At load time.
    static void Init();

    bool IsSubscriptionEnabled() const override;
    bool ConfigIsLoaded() const override;
    bool InterstitialAdsEnabled() const override { return true; }
    bool RewardedAdsEnabled() const override;
    bool PromoAdsEnabled() const override;
    std::string ConfigFileName() const override { return "games_data.json"; }
    void AddConfigLoadedListener(const Action& action) override;
    void RemoveConfigLoadedListener(const Action& action) override;
};

}
