#include "engine/log/Log.h"
#include "engine/native/Native.h"
#include "quillory/ads/quil_ads/plugin/AdLibrary.h"
#include "quillory/ads/quil_ads/QuilAdsAndroid.h"

using engine::NativeObject;

namespace QuilAdsPlugin {

namespace {

class AdOffset : public NativeObject {
public:
    AdOffset() {
        Field("x", x);
        Field("y", y);
    }
    int x = 0;
    int y = 0;
};

/// Stands for the library's own bridge on a desktop.
class GameBridge : public NativeObject, public std::enable_shared_from_this<GameBridge> {
public:
    GameBridge() {
        AddStart();
        AddCache();
        AddCapping();
        AddChoice();
        AddAds();
        AddPanel();
        AddNotices();
    }

private:
    using Object = std::shared_ptr<NativeObject>;
    using Text = std::string;

    void AddStart() {
        Method("getInstance", [this](Object /*activity*/) -> Object { return shared_from_this(); });
        Method("init", [this](Object /*context*/) { library.Start(); });
        Method("setStaticEvents", [this](Text object, Text loaded, Text opened, Text clicked, Text closed,
                                         Text noFill, Text error, Text cached) {
            Receive(AdType::Interstitial,
                    {object, {loaded, opened, clicked, closed, "", noFill, error, cached}});
        });
        AddVideoEvents("setVideoInterstitialEvents", AdType::InterstitialVideo);
        AddVideoEvents("setVideoEvents", AdType::RewardedVideo);
        AddVideoEvents("setPlayableEvents", AdType::Playable);
        Method("setPanelEvents",
               [this](Text object, Text loaded, Text shown, Text clicked, Text noFill, Text error) {
                   Receive(AdType::Panel, {object, {loaded, shown, clicked, "", "", noFill, error, ""}});
               });
        // There are no installs to follow here, and the log of calls says what the library would.
        Method("setProductionAppIdRequest", [](Text /*object*/, Text /*operation*/) {});
        Method("setConversionModelUpdate", [](Text /*object*/, Text /*operation*/) {});
        Method("setLoggedMessageEvent", [](Text /*object*/, Text /*operation*/) {});
    }

    void AddVideoEvents(const char* method, AdType type) {
        Method(method, [this, type](Text object, Text loaded, Text opened, Text closed, Text completed,
                                    Text clicked, Text noFill, Text error, Text cached) {
            Receive(type, {object, {loaded, opened, clicked, closed, completed, noFill, error, cached}});
        });
    }

    void Receive(AdType type, Receiver receiver) {
        library.receivers[static_cast<std::size_t>(type)] = std::move(receiver);
    }

    template <class T>
    void Setting(const char* method, T& setting) {
        Method(method, [&setting](T value) { setting = std::move(value); });
    }

    void AddCache() {
        LibrarySettings& settings = library.settings;
        Setting("setCacheIdleTimeout", settings.cacheIdleTimeout);
        Setting("setCacheFailedTimeout", settings.cacheFailedTimeout);
        Setting("setCacheHandleTimeout", settings.cacheHandleTimeout);
        Setting("setConnectionTimeout", settings.connectionTimeout);
        Setting("setCacheStaticLimit", settings.staticLimit);
        Setting("setCacheVideoLimit", settings.videoLimit);
        Setting("setCachePanelLimit", settings.panelLimit);
        Setting("setCachedAdsQueueLimit", settings.queueLimit);
        Setting("setAutoCacheStaticState", settings.cachesStatic);
        Setting("setAutoCacheVideoState", settings.cachesVideo);
        Setting("setAutoCachePanelState", settings.cachesPanel);
        Setting("setCachedAdsQueueState", settings.keepsQueue);
        Setting("interstitialVideoDuration", settings.interstitialVideoDuration);
        Setting("setCloseableVideo", settings.isVideoCloseable);
    }

    void AddCapping() {
        HouseAds::Cap& campaign = library.rules.campaign;
        HouseAds::Cap& creative = library.rules.creative;
        HouseAds::Cap& game = library.rules.game;
        Setting("setCampaignCappingState", campaign.isOn);
        Setting("setCreativeCappingState", creative.isOn);
        Setting("setGameCappingState", game.isOn);
        Setting("setCampaignInRowCappingState", campaign.limitsRow);
        Setting("setCreativeInRowCappingState", creative.limitsRow);
        Setting("setGameInRowCappingState", game.limitsRow);
        Setting("setCampaignMaxLoadsCappingState", campaign.limitsLoads);
        Setting("setCreativeMaxLoadsCappingState", creative.limitsLoads);
        Setting("setGameMaxLoadsCappingState", game.limitsLoads);
        Setting("setCampaignsCappedByAdType", campaign.isByFormat);
        Setting("setCreativeCappedByAdType", creative.isByFormat);
        Setting("setGamesCappedByAdType", game.isByFormat);
        Setting("setCampaignsInRowLimit", campaign.inRow);
        Setting("setCreativeInRowLimit", creative.inRow);
        Setting("setGameInRowLimit", game.inRow);
        Setting("setCappingPerCampaign", campaign.loads);
        Setting("setCappingPerCreative", creative.loads);
        Setting("setCappingPerGame", game.loads);
        Method("setIsCappingEnabled", [&](bool isOn) { campaign.isOn = creative.isOn = game.isOn = isOn; });
        Method("getIsCappingEnabled", [&] { return campaign.isOn || creative.isOn || game.isOn; });
    }

    void AddChoice() {
        auto& filters = library.rules.filters;
        Method("addFilter", [&filters](Text filter) {
            if (std::ranges::find(filters, filter) == filters.end()) filters.push_back(filter);
        });
        Method("removeFilter", [&filters](Text filter) { std::erase(filters, filter); });
        Method("getFilters", [&filters] { return filters; });
        Setting("setTargetAdCampaign", library.rules.target);
        Method("getTargetAdCampaign", [this] { return library.rules.target; });
    }

    void AddAds() {
        AddAd("Interstitial", AdType::Interstitial);
        AddAd("InterstitialVideo", AdType::InterstitialVideo);
        AddAd("RewardedVideo", AdType::RewardedVideo);
        AddAd("Playable", AdType::Playable);
    }

    void AddAd(const std::string& name, AdType type) {
        Method("load" + name, [this, type] { library.Load(type); });
        Method("show" + name, [this, type] { library.Show(type); });
        Method("showCached" + name, [this, type] { library.ShowCached(type); });
    }

    void AddPanel() {
        Method("loadPanel", [this](Object /*activity*/, Object /*context*/) { library.Load(AdType::Panel); });
        Method("showPanel", [this](Object /*activity*/, Object /*context*/, bool animated,
                                   std::shared_ptr<AdOffset> offset) {
            library.ShowPanel(animated, engine::vec2(offset->x, offset->y));
        });
        Method("hidePanel", [this](Object /*activity*/, Object /*context*/, bool animated) {
            library.HidePanel(animated);
        });
    }

    /// What the real one passes on to its servers ends here, in the log of calls.
    void AddNotices() {
        Method("setDebugMode", [](bool) {});
        Method("setVastUrl", [](Text) {});
        Method("setInstallTrackingUrl", [](Text) {});
        Method("setSingularEnabled", [](bool) {});
        Method("setProductionAppId", [](Text) {});
        Method("setPlatformName", [](Text) {});
        Method("getConversionModelJson", [] { return Text(); });
        Method("print", [](Text tag, Text message) { engine::Log::Info(tag + ": " + message); });
    }

    AdLibrary library;
};

const engine::RegisteredNative<AdOffset> registeredOffset{
    Quillory::Ads::QuilAdsAndroid::JAVA_CLASS_AD_OFFSET};
const engine::RegisteredNative<GameBridge> registered{
    Quillory::Ads::QuilAdsAndroid::ANDROID_NATIVE_BRIDGE_CLASS};

}

}
