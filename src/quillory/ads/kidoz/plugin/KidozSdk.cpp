#include "engine/native/Native.h"
#include "quillory/ads/house_ads/OutsideNetwork.h"
#include "quillory/ads/kidoz/KidozWrapper.h"

using engine::NativeObject;
using HouseAds::Format;
using HouseAds::Notice;

namespace KidozPlugin {

namespace {

/// Stands for the SDK on a desktop.
class KidozSdk : public NativeObject {
public:
    KidozSdk() {
        Method("init", [](std::string /*publisherId*/, std::string /*token*/) {});
        AddAd("Interstitial", Format::Picture, interstitialListener);
        AddAd("RewardedVideo", Format::Film, videoListener);
    }

private:
    using Listener = std::shared_ptr<NativeObject>;

    void AddAd(const std::string& name, Format format, Listener& listener) {
        Method("set" + name + "Listener", [&listener](Listener given) { listener = std::move(given); });
        Method("load" + name, [this, format, &listener](bool /*showsItself*/) {
            network.Load(
                format, [listener] { listener->Call("onLoaded", ""); },
                [listener] { listener->Call("onFailedToLoad", "no ad"); });
        });
        Method("is" + name + "Loaded", [this, format] { return network.IsLoaded(format); });
        Method("show" + name, [this, format, &listener] {
            network.Show(format, [listener](Notice notice) { Tell(*listener, notice); });
        });
    }

    static void Tell(NativeObject& listener, Notice notice) {
        switch (notice) {
            case Notice::Opened:
                listener.Call("onShown", "");
                listener.Call("onImpression", "");
                break;
            case Notice::Completed:
                listener.Call("onRewardReceived", "");
                break;
            case Notice::Closed:
                listener.Call("onClosed", "");
                break;
            case Notice::Failed:
                listener.Call("onFailedToShow", "");
                break;
            case Notice::Clicked:
                break;
        }
    }

    HouseAds::OutsideNetwork network;
    Listener interstitialListener;
    Listener videoListener;
};

const engine::RegisteredNative<KidozSdk> registered{Quillory::KidozWrapper::SDK_CLASS};

}

}
