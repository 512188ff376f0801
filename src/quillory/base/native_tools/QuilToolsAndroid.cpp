#include "quillory/base/native_tools/QuilToolsAndroid.h"

#include "engine/native/Native.h"
#include "quillory/base/native_tools/InstallTrackerData.h"
#include "quillory/base/native_tools/NativeToolsListenerProxy.h"
#include "quillory/base/native_tools/QuilTools.h"

using engine::Native;
using engine::NativeObject;

namespace Quillory {

template <class... Args>
void QuilToolsAndroid::Call(const char* method, const Args&... args) {
    if (IsReady()) nativeBridge->Call(method, args...);
}

template <class Result, class... Args>
Result QuilToolsAndroid::Ask(Result notReady, const char* method, const Args&... args) {
    return IsReady() ? nativeBridge->Call<Result>(method, args...) : notReady;
}

void QuilToolsAndroid::Init(const std::string& event_object_name) {
    if (!nativeBridge) InitNativeBridge(event_object_name);
    Call("init", activity, context);
    Call("initAnrWatchdog", WATCHDOG_TIMEOUT);
}

void QuilToolsAndroid::InitNativeBridge(const std::string& event_object_name) {
    using Object = std::shared_ptr<NativeObject>;
    activity = Native::Class("engine.Player")->Get<Object>("currentActivity");
    context = activity->Call<Object>("getApplicationContext");

    const Object bridgeClass = Native::Class(Utils::ANDROID_NATIVE_BRIDGE_CLASS);
    nativeBridge = bridgeClass->Call<Object>("getInstance", activity);
    bridgeClass->Call("setEventObjectName", event_object_name);
    bridgeClass->Call("setEventDispatcherListener",
                      std::make_shared<NativeToolsListenerProxy>(Callback<const std::string&>(
                          QuilTools::instance.Get(), &QuilTools::OnReceiveNativeEvent)));
}

void QuilToolsAndroid::SetDebugMode(bool enabled) {
    Call("setDebugMode", enabled);
}

void QuilToolsAndroid::SetValue(const std::string& key, const std::string& value) {
    Call("setValue", key, value);
}

std::string QuilToolsAndroid::GetValue(const std::string& key, const std::string& default_value) {
    const auto value = Ask(std::optional<std::string>(), "getValue", key, default_value);
    return value && !value->empty() ? *value : default_value;
}

void QuilToolsAndroid::RemoveValue(const std::string& key) {
    Call("removeValue", key);
}

bool QuilToolsAndroid::ContainsDataInPackage(const std::string& data) {
    return Ask(false, "containsDataInPackage", data);
}

void QuilToolsAndroid::RequestDeviceId() {
    Call("requestDeviceId");
}

void QuilToolsAndroid::RequestInstallReferer() {
    Call("requestInstallReferer");
}

void QuilToolsAndroid::TrackSubscriptionInstall(const std::string& tracking_url) {
    Call("trackSubscriptionInstall", tracking_url);
}

void QuilToolsAndroid::TrackSubscriptionClick(const std::string& ad_bundle_id, const std::string& referrer) {
    Call("trackSubscriptionClick", ad_bundle_id, referrer);
}

void QuilToolsAndroid::SetProductionAppId(const std::string& production_app_id) {
    Call("setProductionAppId", production_app_id);
}

void QuilToolsAndroid::SetPlatformName(const std::string& platform_name) {
    Call("setPlatformName", platform_name);
}

void QuilToolsAndroid::GetValueAsync(const std::string& key, const std::string& default_value) {
    Call("getValueAsync", key, default_value);
}

void QuilToolsAndroid::SetValueAsync(const std::string& key, const std::string& value) {
    Call("setValueAsync", key, value);
}

void QuilToolsAndroid::RemoveValueAsync(const std::string& key) {
    Call("removeValueAsync", key);
}

int QuilToolsAndroid::GetCurrentlyUsedMemory() {
    return Ask(-1, "getCurrentlyUsedMemory");
}

int QuilToolsAndroid::GetTotalAvailableMemory() {
    return Ask(-1, "getTotalAvailableMemory");
}

/// The plug-in knows which value is meant.
std::optional<std::string> QuilToolsAndroid::GetSharedPrefsValue(const std::string& /*key*/) {
    return Ask(std::optional<std::string>(), "getSharedPrefsValue");
}

std::optional<std::string> QuilToolsAndroid::GetInstallTrackerByTarget(const std::string& target) {
    return Ask(std::optional<std::string>(), "getInstallTrackerByTarget", target);
}

void QuilToolsAndroid::SaveInstallTracker(const InstallTrackerData& data) {
    Call("saveInstallTrackerData", data.ToJson());
}

void QuilToolsAndroid::RemoveInstallTackerByTarget(const std::string& target) {
    Call("removeInstallTrackerByTarget", target);
}

void QuilToolsAndroid::RemoveInstallTackerBySource(const std::string& source) {
    Call("removeInstallTrackerBySource", source);
}

void QuilToolsAndroid::RemoveInstallTackerOlderThan(std::int64_t time) {
    Call("removeInstallTrackerOlderThan", time);
}

}
