#pragma once
#include "quillory/club/config/SubscriptionData.h"
#include "quillory/Quillory.h"

namespace Quillory::Subscription {

/// The club's configuration, as all of the club reads it.
class SubscriptionDataConfig {
public:
    // --- nothing before a document was applied
    static inline std::optional<AppInfo> appInfo;
    static inline std::optional<SubscriptionSettings> settings;
    /// A document was applied, from wherever.
    static inline bool isLoaded = false;
    /// It came from the club's server in this run.
    static inline bool isLoadedFromServer = false;
    static inline bool showPromoPanel = true;

    /// A document was applied, for the first time or again.
    static inline Event<> onLoad;
    static inline Event<bool> SubscriptionEnabledChanged;

    /// Applies the document that was packed with the app, unless there is one already.
    static void TryLoadingConfig();
    /// Applies the server's document again.
    static void ReloadConfig();

    /// Known before a document was applied, too.
    static bool subscriptionEnabledOnPlatform();
    static bool RewardedAdsEnabled();

private:
    static void Apply(const SubscriptionData& document);
    static void SetEnabledOnPlatform(bool isEnabled);
    static void ReadLocalSwitches();

    static inline std::optional<bool> enabledOnPlatform;
    static inline std::optional<bool> rewardedAdsEnabled;
};

}
