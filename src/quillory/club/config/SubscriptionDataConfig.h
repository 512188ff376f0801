#pragma once
#include "quillory/club/config/SubscriptionData.h"
#include "quillory/club/config/SubscriptionEventsConfig.h"
#include "quillory/Quillory.h"

namespace Quillory::Subscription {

struct ConfigDocument;

/// The club's configuration, as all of the club reads it: the latest of what is packed with the app, what the
/// server sent in an earlier run and what it sends in this one.
///
/// One component of the first scene serves the whole process.
class SubscriptionDataConfig : public engine::Component {
public:
    // --- nothing before a document was applied
    static inline std::optional<AppInfo> appInfo;
    static inline std::optional<SubscriptionSettings> settings;
    static inline std::string country;
    /// Nothing unless the document has one.
    static inline std::optional<SubscriptionEventsConfig> eventsConfig;
    /// A document was applied, from wherever.
    static inline bool isLoaded = false;
    /// The club's server has sent one in this run.
    static inline bool isLoadedFromServer = false;
    static inline bool showPromoPanel = true;

    /// A document was applied, for the first time or again. Every attempt to load ends in this, also without
    /// a network.
    static inline Event<> onLoad;
    /// The server has sent a document: the moment to fetch what it names. Hears the one that was applied.
    static inline Event<const SubscriptionData&> onDownload;
    /// After everybody has heard of the server's document.
    static inline Event<> onServed;
    static inline Event<bool> SubscriptionEnabledChanged;

    /// Asks the server, unless it has answered in this run or is being asked.
    static void TryLoadingConfig();
    /// Applies the configuration again, for instance after a developer has changed his switches.
    static void ReloadConfig();

    /// Known before a document was applied, too.
    static bool subscriptionEnabledOnPlatform();
    static bool RewardedAdsEnabled();

    static Ref<SubscriptionDataConfig> instance;

    void Fields(engine::FieldVisitor& field) override;

protected:
    void OnWake() override;

private:
    static Task<> LoadConfigFromServer();
    static void InitData(const std::string& downloaded);
    static void Apply(const ConfigDocument& document);
    static void SetEnabledOnPlatform(bool isEnabled);
    static void ReadLocalSwitches();
    /// Tells the ads what the club allows.
    static void OverrideAppConfigSettings();

    /// The developers' tab.
    Ref<engine::SceneObject> subscriptionTab;

    static inline bool isCurrentlyLoading = false;
    static inline std::optional<bool> enabledOnPlatform;
    static inline std::optional<bool> rewardedAdsEnabled;
};

}
