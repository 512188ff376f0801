/*
 * Forwards analytics calls by method name to a native class, with event parameters written as JSON
 * text. On a desktop `StandIn` is registered under the same class name, so its method names and
 * arguments have to match the calls below. Only the dependency check answers, through a listener
 * that hands the status on to the main thread.
 */
#include "quillory/base/analytics/MobileAnalytics.h"

#include "engine/native/Native.h"
#include "engine/time/Threads.h"

namespace Quillory {

namespace {

constexpr std::string_view NativeClass = "MobileAnalytics";

/// On a desktop events go no further than the log of native calls. Like the real one, it answers from another
/// thread.
class StandIn final : public engine::NativeObject {
public:
    StandIn() {
        Method("logEvent", [](std::string name, std::string parameters) {});
        Method("setAnalyticsCollectionEnabled", [](bool enabled) {});
        Method("checkAndFixDependencies", [](std::shared_ptr<engine::NativeObject> listener) {
            // Capturing the listener by value keeps it alive until the background task has run.
            engine::RunInBackground([listener] { listener->Call("onChecked", MobileAnalytics::AVAILABLE); });
        });
    }
};
const engine::RegisteredNative<StandIn> registered{NativeClass};

}

void MobileAnalytics::LogEvent(std::string_view name, engine::Json::Members parameters) {
    engine::Native::Class(NativeClass)->Call("logEvent", name, engine::Json(std::move(parameters)).Write());
}

void MobileAnalytics::CheckAndFixDependencies(Callback<const std::string&> onChecked) {
    const auto toMainThread = [onChecked = std::move(onChecked)](std::string status) {
        // The callback and the status travel inside the closure, since `CheckAndFixDependencies`
        // may have returned by the time it runs.
        engine::Post([onChecked, status = std::move(status)] { onChecked(status); });
    };
    const auto listener = std::make_shared<engine::NativeProxy>("com.mobileanalytics.DependencyListener",
                                                                "onChecked", toMainThread);
    engine::Native::Class(NativeClass)->Call("checkAndFixDependencies", listener);
}

void MobileAnalytics::SetCollectionEnabled(bool enabled) {
    engine::Native::Class(NativeClass)->Call("setAnalyticsCollectionEnabled", enabled);
}

}
