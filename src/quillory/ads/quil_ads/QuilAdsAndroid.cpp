#include "quillory/ads/quil_ads/QuilAdsAndroid.h"

#include "engine/authored/Record.h"
#include "engine/native/Native.h"
#include "quillory/ads/quil_ads/QuilAds.h"

using engine::Native;

namespace Quillory::Ads {

namespace {

/// Each method of the library takes the names of the receiver's operations for a row of events.
template <QuilAdsEvent::eventId first, QuilAdsEvent::eventId last = first>
void Register(engine::NativeObject& bridge, const char* method, const std::string& receiver) {
    [&]<std::size_t... index>(std::index_sequence<index...>) {
        bridge.Call(method, receiver, QuilAds::METHOD_NAMES[first + index]...);
    }(std::make_index_sequence<last - first + 1>());
}

}

void QuilAdsAndroid::InitNativeBridge(const std::string& receiver) {
    activity = Native::Class("engine.Player")->Get<Object>("currentActivity");
    context = activity->Call<Object>("getApplicationContext");
    nativeBridge = Native::Class(ANDROID_NATIVE_BRIDGE_CLASS)->Call<Object>("getInstance", activity);

    using Id = QuilAdsEvent;
    engine::NativeObject& bridge = *nativeBridge;
    Register<Id::INTERSTITIAL_LOADED, Id::INTERSTITIAL_CACHED>(bridge, "setStaticEvents", receiver);
    Register<Id::INTERSTITIAL_VIDEO_LOADED, Id::INTERSTITIAL_VIDEO_CACHED>(
        bridge, "setVideoInterstitialEvents", receiver);
    Register<Id::REWARDED_VIDEO_LOADED, Id::REWARDED_VIDEO_CACHED>(bridge, "setVideoEvents", receiver);
    Register<Id::PLAYABLE_LOADED, Id::PLAYABLE_CACHED>(bridge, "setPlayableEvents", receiver);
    Register<Id::PANEL_LOADED, Id::PANEL_ERROR>(bridge, "setPanelEvents", receiver);
    Register<Id::PODUCTION_APP_ID_REQUEST>(bridge, "setProductionAppIdRequest", receiver);
    Register<Id::CONVERSION_MODEL_UPDATE>(bridge, "setConversionModelUpdate", receiver);
    Register<Id::LOGGED_MESSAGE>(bridge, "setLoggedMessageEvent", receiver);
}

void QuilAdsAndroid::ShowPanel(bool animated, AdOffset offset) {
    const Object native = Native::New(JAVA_CLASS_AD_OFFSET);
    native->Set("x", offset.x);
    native->Set("y", offset.y);
    Call("showPanel", activity, context, animated, native);
}

std::optional<ConversionModel> QuilAdsAndroid::GetConversionModel() {
    try {
        return engine::ReadRecord<ConversionModel>(Ask(std::string(), "getConversionModelJson"));
    } catch (const engine::JsonError&) {
        return {};
    }
}

}
