#include "engine/native/Native.h"
#include "quillory/ads/house_ads/OutsideNetwork.h"
#include "quillory/ads/super_awesome/SuperAwesomeWrapper.h"

using engine::NativeObject;
using HouseAds::Format;
using HouseAds::Notice;
using Code = Quillory::SuperAwesomeWrapper::Code;

namespace SuperAwesomePlugin {

namespace {

/// Stands for the SDK on a desktop.
class SuperAwesomeSdk : public NativeObject {
public:
    SuperAwesomeSdk() {
        Method("init", [](bool) {});
        Method("setOrientation", [](std::string) {});
        Method("setConfigurationProduction", [] {});
        Method("setTestMode", [](bool) {});
        Method("setCloseButton", [](std::string) {});
        AddAd("Interstitial", interstitials);
        AddAd("Video", videos);
    }

private:
    struct Ads {
        Format format;
        std::shared_ptr<NativeObject> listener;
        /// The one that has an ad.
        int placement = -1;
    };

    void AddAd(const std::string& name, Ads& ads) {
        Method("set" + name + "Listener",
               [&ads](std::shared_ptr<NativeObject> listener) { ads.listener = std::move(listener); });
        Method("load" + name, [this, &ads](int placement) {
            ads.placement = placement;
            network.Load(
                ads.format, [&ads, placement] { Tell(ads, placement, Code::Loaded); },
                [&ads, placement] { Tell(ads, placement, Code::Empty); });
        });
        Method("has" + name, [this, &ads](int placement) {
            return placement == ads.placement && network.IsLoaded(ads.format);
        });
        Method("play" + name, [this, &ads](int placement) {
            network.Show(ads.format,
                         [&ads, placement](Notice notice) { Tell(ads, placement, CodeOf(notice)); });
        });
    }

    static Code CodeOf(Notice notice) {
        switch (notice) {
            case Notice::Opened:
                return Code::Shown;
            case Notice::Clicked:
                return Code::Clicked;
            case Notice::Completed:
                return Code::Ended;
            case Notice::Closed:
                return Code::Closed;
            case Notice::Failed:
                break;
        }
        return Code::FailedToShow;
    }

    static void Tell(const Ads& ads, int placement, Code code) {
        ads.listener->Call("onEvent", placement, static_cast<int>(code));
    }

    HouseAds::OutsideNetwork network;
    Ads interstitials{Format::Picture, nullptr};
    Ads videos{Format::Film, nullptr};
};

const engine::RegisteredNative<SuperAwesomeSdk> registered{Quillory::SuperAwesomeWrapper::SDK_CLASS};

}

}
