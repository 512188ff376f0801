#pragma once
#include <memory>
#include <string>

#include "quillory/Quillory.h"

namespace Quillory {

/// What the club tells the packages below it. The club sets its answers at load time.
class ISubscriptionPackageListener {
public:
    virtual ~ISubscriptionPackageListener() = default;

    /// On this platform.
    virtual bool IsSubscriptionEnabled() const = 0;
    /// From the club's server.
    virtual bool ConfigIsLoaded() const = 0;
    virtual bool InterstitialAdsEnabled() const = 0;
    virtual bool RewardedAdsEnabled() const = 0;
    virtual bool PromoAdsEnabled() const = 0;
    /// Of the cached configuration, without a folder.
    virtual std::string ConfigFileName() const = 0;
    virtual void AddConfigLoadedListener(const Action& action) = 0;
    virtual void RemoveConfigLoadedListener(const Action& action) = 0;
};

/// The club as the base packages see it. In an app without a club, ads may show and nothing else is there.
class SubscriptionFacade {
public:
    static void SetListener(std::unique_ptr<ISubscriptionPackageListener> listener);

    static bool IsSubscriptionEnabled();
    static bool ConfigIsLoaded();
    static bool InterstitialAdsEnabled();
    static bool RewardedAdsEnabled();
    static bool PromoAdsEnabled();
    /// Empty without a club.
    static std::string ConfigFileName();

    /// Called when the club's configuration has loaded. Without a club, the action is dropped for good.
    static void AddConfigLoadedListener(const Action& action);
    static void RemoveConfigLoadedListener(const Action& action);
};

}
