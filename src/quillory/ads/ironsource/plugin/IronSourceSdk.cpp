#include "engine/authored/Record.h"
#include "engine/native/Native.h"
#include "quillory/ads/house_ads/OutsideNetwork.h"
#include "quillory/ads/ironsource/IronSourceImpression.h"
#include "quillory/ads/ironsource/IronSourceWrapper.h"

using engine::NativeObject;
using HouseAds::Format;
using HouseAds::Notice;

namespace IronSourcePlugin {

namespace {

/// Stands for the SDK on a desktop. It has no banners, and says so.
class IronSourceSdk : public NativeObject {
public:
    IronSourceSdk() {
        AddStart();
        AddInterstitial();
        AddRewardedVideo();
        AddBanner();
    }

private:
    using Listener = std::shared_ptr<NativeObject>;

    void AddStart() {
        Method("onPause", [] {});
        Method("onResume", [] {});
        Method("setMetaData", [](std::string /*key*/, std::string /*value*/) {});
        Method("setConsent", [](bool) {});
        Method("setSegment", [](std::int64_t /*created*/, std::vector<std::string> /*values*/) {});
        Method("validateIntegration", [] {});
        Method("launchTestSuite", [] {});
        Keep("setSegmentListener", segment);
        Keep("setInitializationListener", initialization);
        Keep("setImpressionDataListener", impressions);
        Method("init", [this](std::string /*appKey*/) {
            network.CallBack([this] {
                segment->Call("onSegmentReceived", "desktop");
                if (initialization) initialization->Call("onInitializationCompleted");
            });
        });
    }

    void Keep(const char* method, Listener& place) {
        Method(method, [&place](Listener listener) { place = std::move(listener); });
    }

    void AddInterstitial() {
        Keep("setInterstitialListener", interstitials);
        Method("isInterstitialReady", [this] { return network.IsLoaded(Format::Picture); });
        Method("loadInterstitial", [this] { Load(Format::Picture, interstitials); });
        Method("showInterstitial", [this](std::string placement) {
            network.Show(Format::Picture, [this, placement](Notice notice) {
                if (notice == Notice::Opened) interstitials->Call("onShowSucceeded");
                Tell(*interstitials, notice, placement, "interstitial");
            });
        });
    }

    void AddRewardedVideo() {
        Keep("setRewardedVideoListener", videos);
        Method("isRewardedVideoAvailable", [this] { return network.IsLoaded(Format::Film); });
        Method("loadRewardedVideo", [this] { Load(Format::Film, videos); });
        Method("showRewardedVideo", [this](std::string placement) {
            network.Show(Format::Film, [this, placement](Notice notice) {
                if (notice == Notice::Completed) videos->Call("onRewarded");
                Tell(*videos, notice, placement, "rewarded_video");
            });
        });
    }

    void AddBanner() {
        Keep("setBannerListener", banners);
        Method("loadBanner", [this](std::string /*size*/, std::string /*position*/) {
            network.CallBack([this] { banners->Call("onLoadFailed"); });
        });
        Method("hideBanner", [] {});
        Method("displayBanner", [] {});
    }

    void Load(Format format, const Listener& listener) {
        static constexpr int NoFill = 509;
        network.Load(
            format, [listener] { listener->Call("onReady"); },
            [listener] { listener->Call("onLoadFailed", NoFill, "There is no ad"); });
    }

    void Tell(NativeObject& listener, Notice notice, const std::string& placement, const char* unit) const {
        switch (notice) {
            case Notice::Opened:
                listener.Call("onOpened");
                impressions->Call(
                    "onImpressionSuccess",
                    engine::WriteRecord(
                        Quillory::IronSourceImpression{
                            .placement = placement, .adNetwork = "house", .adUnit = unit, .revenue = 0})
                        .Write());
                break;
            case Notice::Clicked:
                listener.Call("onClicked");
                break;
            case Notice::Closed:
                listener.Call("onClosed");
                break;
            case Notice::Failed:
                listener.Call("onShowFailed");
                break;
            case Notice::Completed:
                break;
        }
    }

    HouseAds::OutsideNetwork network;
    Listener segment;
    Listener initialization;
    Listener impressions;
    Listener interstitials;
    Listener videos;
    Listener banners;
};

const engine::RegisteredNative<IronSourceSdk> registered{Quillory::IronSourceWrapper::SDK_CLASS};

}

}
