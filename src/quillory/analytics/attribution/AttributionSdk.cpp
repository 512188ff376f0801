#include "quillory/analytics/attribution/AttributionSdk.h"

#include "engine/native/Native.h"
#include "engine/time/Threads.h"

namespace Quillory {

namespace {

constexpr std::string_view NativeClass = "com.attribution.Sdk";

/// On a desktop nothing goes further than the log of native calls. Like the real one, it answers from a
/// thread of its own.
class StandIn final : public engine::NativeObject {
public:
    StandIn() {
        Field("apiKey", apiKey);
        Field("secret", secret);  // a field, since calls are written down
        Method("setSessionTimeout", [](int seconds) {});
        Method("setGlobalProperty", [](std::string name, std::string value, bool overwrite) {});
        Method("limitDataSharing", [](bool limited) {});
        Method("trackingUnder13", [] {});
        Method("isAllTrackingStopped", [this] { return isStopped; });
        Method("stopAllTracking", [this] { isStopped = true; });
        Method("resumeAllTracking", [this] { isStopped = false; });
        Method("event", [](std::string name, std::string attributes) {});
        Method("adRevenue", [](std::string record) {});
        Method("init", [](std::shared_ptr<engine::NativeObject> listener) {
            engine::RunInBackground([listener] { listener->Call("onConversionValueUpdated", 1); });
        });
    }

private:
    std::string apiKey;
    std::string secret;
    bool isStopped = false;
};
const engine::RegisteredNative<StandIn> registeredNative{NativeClass};

const engine::Registered<AttributionSdk> registered{"AttributionSdk"};

}

Ref<AttributionSdk> AttributionSdk::instance;

void AttributionSdk::OnWake() {
    if (instance) return engine::SceneObject::Destroy(*this);
    instance = this;
    native = engine::Native::Class(NativeClass);
}

void AttributionSdk::SetKeys(const std::string& api_key, const std::string& secret) {
    apiKey = api_key;
    hasSecret = !secret.empty();
    native->Set("apiKey", api_key);
    native->Set("secret", secret);
}

void AttributionSdk::SetSessionTimeout(int seconds) {
    native->Call("setSessionTimeout", seconds);
}

void AttributionSdk::SetGlobalProperty(std::string_view name, const std::string& value) {
    native->Call("setGlobalProperty", name, value, true);
}

void AttributionSdk::LimitDataSharing(bool limited) {
    native->Call("limitDataSharing", limited);
}

void AttributionSdk::TrackAsUnder13() {
    native->Call("trackingUnder13");
}

void AttributionSdk::Initialize() {
    const auto onUpdated = [](int value) { engine::Post([value] { OnConversionValueUpdated(value); }); };
    native->Call("init", std::make_shared<engine::NativeProxy>("com.attribution.ConversionListener",
                                                               "onConversionValueUpdated", onUpdated));
}

bool AttributionSdk::IsAllTrackingStopped() const {
    return native->Call<bool>("isAllTrackingStopped");
}

void AttributionSdk::StopAllTracking() {
    native->Call("stopAllTracking");
}

void AttributionSdk::ResumeAllTracking() {
    native->Call("resumeAllTracking");
}

void AttributionSdk::TrackEvent(const std::string& name, engine::Json::Members attributes) {
    native->Call("event", name, engine::Json(std::move(attributes)).Write());
}

void AttributionSdk::TrackAdRevenue(engine::Json::Members record) {
    native->Call("adRevenue", engine::Json(std::move(record)).Write());
}

}
