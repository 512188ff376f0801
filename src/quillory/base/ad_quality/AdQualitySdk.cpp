#include "engine/native/Native.h"
#include "engine/time/Threads.h"

namespace {

/// What the SDK is started with.
class Configuration : public engine::NativeObject {
public:
    Configuration() {
        Field("userId", userId);
        Field("initCallback", initCallback);
        Field("testMode", testMode);
        Field("coppa", coppa);
    }

    std::string userId;
    std::shared_ptr<engine::NativeObject> initCallback;
    bool testMode = false;
    bool coppa = false;
};

/// Stands for the SDK on a desktop, where no ad networks are watched. Like the real one, it answers from
/// another thread.
class AdQuality : public engine::NativeObject {
public:
    AdQuality() {
        Method("setUserConsent", [](bool) {});
        Method("initialize", [](std::string, std::shared_ptr<Configuration> configuration) {
            engine::RunInBackground(
                [callback = configuration->initCallback] { callback->Call("adQualitySdkInitSuccess"); });
        });
    }
};

const engine::RegisteredNative<Configuration> configuration{"com.adquality.sdk.Configuration"};
const engine::RegisteredNative<AdQuality> sdk{"com.adquality.sdk.AdQuality"};

}
