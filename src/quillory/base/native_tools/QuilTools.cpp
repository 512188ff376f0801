#include "quillory/base/native_tools/QuilTools.h"

#include "quillory/base/analytics/QuilPulseListener.h"
#include "quillory/base/config/AppConfig.h"
#include "quillory/base/developers/SDKDebug.h"
#include "quillory/base/device/PlatformUtils.h"
#include "quillory/base/device/SystemUtils.h"
#include "quillory/base/logging/QuilLogger.h"
#include "quillory/base/native_tools/QuilToolsAndroid.h"
#include "quillory/base/saved_data/SavedData.h"

namespace Quillory {

namespace {

const engine::Registered<QuilTools> registered{"QuilTools"};

/// An unreadable one is as good as none: whoever waits for it goes on.
InstallRefererData ReadReferrer(const std::optional<std::string>& text) {
    try {
        return InstallRefererData(text);
    } catch (const std::logic_error& error) {
        QuilLogger::LogError(error.what());
        return {};
    }
}

}

Ref<QuilTools> QuilTools::instance;
std::unique_ptr<IQuilToolsNativeBridge> QuilTools::bridge;
bool QuilTools::isInitialized = false;

void QuilTools::OnWake() {
    if (instance) {
        if (&instance->Object() != &Object()) Object().DestroyNow();
        return;
    }
    bridge = std::make_unique<QuilToolsAndroid>();
    instance = this;
    aes = std::make_shared<AES>();
    Init();
    Object().SetParent(nullptr);
    Object().SetPersistent();
}

void QuilTools::Init() {
    if (!isInitialized) {
        receivedAsyncValues.clear();
        bridge->Init(Object().name);
        SetPlatformName(PlatformUtils::GetCurrentPlatformName());
        SetProductionAppId(AppConfig::production_app_id);
        isInitialized = true;
    }
    InitInstallTracker();
}

void QuilTools::OnStart() {
    SDKDebug::InitDebugService(SDKDebug::ServiceName::QuilTools);
    if (SDKDebug::IsServiceInTestMode(SDKDebug::ServiceName::QuilTools)) SetDebugMode(true);
}

void QuilTools::OnReceiveNativeEvent(const std::string& key_value_pair) {
    if (key_value_pair.empty()) return;
    const auto event = Utils::ParseEventJson<Utils::QuilToolsEventData>(key_value_pair);
    if (event.key) TryInvokeEvent(*event.key, event.value);
}

void QuilTools::TryInvokeEvent(std::string_view event_key, const std::optional<std::string>& event_value) {
    try {
        InvokeEvent(event_key, event_value);
    } catch (const std::out_of_range&) {
        QuilLogger::LogError("Failed invoking '" + std::string(event_key) +
                             "' event. Too few event arguments provided.");
    }
}

void QuilTools::InvokeEvent(std::string_view event_key, const std::optional<std::string>& event_value) {
    const std::string value = event_value.value_or("");
    if (event_key == EVENT_ON_RECEIVED_DEVICE_APP_SET_ID) {
        onReceivedDeviceAppSetId(value);
    } else if (event_key == EVENT_ON_RECEIVED_INSTALL_REFERER) {
        onReceivedInstallReferer(ReadReferrer(event_value));
    } else if (event_key == EVENT_ON_RECEIVED_VALUE_ASYNC) {
        receivedAsyncValues.push_back(Utils::ParseEventJson<Utils::QuilToolsAsyncData>(value));
    } else if (event_key == EVENT_ON_RECEIVED_ANR) {
        onReceivedANR(value);
    } else {
        QuilLogger::LogWarning("Event not registered. Received Key = " + std::string(event_key) +
                               ", Values = " + value + ".");
    }
}

void QuilTools::RequestInstallReferer() {
    if (const auto saved = InstallRefererData::TryGetFromSavedData()) {
        onReceivedInstallReferer(*saved);
    } else {
        bridge->RequestInstallReferer();
    }
}

void QuilTools::InitInstallTracker() {
    if (!SavedData::first_run) return;
    constexpr std::int64_t longestWay = 72 * 60 * 60;
    RemoveInstallTackerOlderThan(static_cast<std::int64_t>(engine::DateTime::UtcNow().ToUnix()) - longestWay);

    const std::string thisApp = SystemUtils::GetBundleID();
    const auto trackers = GetInstallTrackerByTarget(thisApp);
    if (trackers && !trackers->empty()) QuilPulseListener::TrackInstall(trackers->front());
    RemoveInstallTackerByTarget(thisApp);
}

std::optional<std::vector<InstallTrackerData>> QuilTools::GetInstallTrackerByTarget(
    const std::string& target) {
    const std::string answer = bridge->GetInstallTrackerByTarget(target).value_or("");
    if (answer.empty()) return {};
    try {
        return engine::ReadRecord<std::vector<InstallTrackerData>>(answer);
    } catch (const engine::JsonError& error) {
        QuilLogger::LogError("The install trackers of " + target + " cannot be read: " + error.what());
        return {};
    }
}

void QuilTools::SendEvent(const InstallTrackerData& data) {
    QuilPulseListener::TrackInstall(data);
}

}
