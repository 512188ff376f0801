#pragma once
#include <deque>
#include <map>
#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "quillory/base/cipher/AES.h"
#include "quillory/base/native_tools/InstallRefererData.h"
#include "quillory/base/native_tools/InstallTrackerData.h"
#include "quillory/base/native_tools/IQuilToolsNativeBridge.h"
#include "quillory/base/native_tools/QuilToolsEvents.h"
#include "quillory/Quillory.h"

namespace Quillory {

/// The publisher's tools on the phone itself: a store that all its apps share, the device's id, where this
/// install came from, memory figures, and a watchdog over the main thread. One component of the first scene
/// serves the whole process.
///
/// What is only passed on to the plug-in is described at `IQuilToolsNativeBridge`.
class QuilTools : public engine::Component {
public:
    static Ref<QuilTools> instance;

    // --- answers and reports of the plug-in
    static inline Event<const std::string&> onReceivedDeviceAppSetId;
    static inline Event<const InstallRefererData&> onReceivedInstallReferer;
    /// The main thread has stood still for some seconds.
    static inline Event<const std::string&> onReceivedANR;

    void RequestDeviceId() { bridge->RequestDeviceId(); }
    /// Answered at once when an earlier start has asked already.
    void RequestInstallReferer();

    // --- the shared store. It holds nothing in the clear.
    void SetValue(const std::string& key, const std::string& value);
    /// The default when there is no such value or it cannot be deciphered.
    std::string GetValue(const std::string& key, const std::string& default_value);
    void RemoveValue(const std::string& key);
    /// The same in the background. Operations on one key follow each other in the order of asking.
    void GetValueAsync(const std::string& key, Callback<const std::string&> callback,
                       const std::string& default_value);
    /// The callback, if any, hears whether the value was stored.
    void SetValueAsync(const std::string& key, const std::string& value, Callback<bool> callback = {});

    // --- which app led the player to which
    /// Nothing when there is none.
    std::optional<std::vector<InstallTrackerData>> GetInstallTrackerByTarget(const std::string& target);
    void SaveInstallTracker(const InstallTrackerData& data) { bridge->SaveInstallTracker(data); }
    void RemoveInstallTackerByTarget(const std::string& target) {
        bridge->RemoveInstallTackerByTarget(target);
    }
    void RemoveInstallTackerBySource(const std::string& source) {
        bridge->RemoveInstallTackerBySource(source);
    }
    void RemoveInstallTackerOlderThan(std::int64_t time) { bridge->RemoveInstallTackerOlderThan(time); }
    void SendEvent(const InstallTrackerData& data);

    void TrackSubscriptionInstall(const std::string& tracking_url) {
        bridge->TrackSubscriptionInstall(tracking_url);
    }
    void TrackSubscriptionClick(const std::string& ad_bundle_id, const std::string& referrer) {
        bridge->TrackSubscriptionClick(ad_bundle_id, referrer);
    }

    // --- the device and the app's package
    int GetCurrentlyUsedMemory() { return bridge->GetCurrentlyUsedMemory(); }
    int GetTotalAvailableMemory() { return bridge->GetTotalAvailableMemory(); }
    bool ContainsDataInPackage(const std::string& data) { return bridge->ContainsDataInPackage(data); }
    std::optional<std::string> GetSharedPrefValue(const std::string& key) {
        return bridge->GetSharedPrefsValue(key);
    }
    std::optional<std::string> GetSharedStoragePath() { return bridge->GetSharedStoragePath(); }
    std::string EncryptAES256(const std::string& data) { return bridge->encryptAES256(data); }
    std::string DecryptAES256(const std::string& data) { return bridge->decryptAES256(data); }

    void SetDebugMode(bool enabled) { bridge->SetDebugMode(enabled); }
    void SetPlatformName(const std::string& platform_name) { bridge->SetPlatformName(platform_name); }
    void SetProductionAppId(const std::string& app_id) { bridge->SetProductionAppId(app_id); }

    // --- events of the plug-in
    static constexpr std::string_view EVENT_ON_RECEIVED_DEVICE_APP_SET_ID = "receivedDeviceAppSetId";
    static constexpr std::string_view EVENT_ON_RECEIVED_INSTALL_REFERER = "receivedInstallReferer";
    static constexpr std::string_view EVENT_ON_RECEIVED_VALUE_ASYNC = "receivedAsyncValue";
    static constexpr std::string_view EVENT_ON_RECEIVED_ANR = "receivedANR";

    /// Takes the JSON of a `Utils::QuilToolsEventData`.
    void OnReceiveNativeEvent(const std::string& key_value_pair);
    void TryInvokeEvent(std::string_view event_key, const std::optional<std::string>& event_value);

protected:
    void OnWake() override;
    void OnStart() override;
    void OnDestroy() override;

private:
    void Init();
    /// At the app's first start: reports which app led here, and forgets it.
    void InitInstallTracker();
    void InvokeEvent(std::string_view event_key, const std::optional<std::string>& event_value);

    // SharedKeyStore.cpp
    Routine ReadValue(std::string key, Callback<const std::string&> callback, std::string default_value);
    Routine WriteValue(std::string key, std::string value, Callback<bool> callback);
    /// False when it can never run.
    bool Schedule(const std::string& key, Routine operation);
    void OnOperationEnded(const std::string& key);
    std::function<std::string()> EncryptAsync(std::string text) const;
    std::function<std::string()> DecryptAsync(std::string text, std::string default_) const;

    static std::unique_ptr<IQuilToolsNativeBridge> bridge;
    static bool isInitialized;
    /// The first of each key is running and has left its place empty. A key without any is not there.
    static std::map<std::string, std::deque<Routine>> pending_operations;
    /// Answers of the plug-in that nobody has taken yet.
    static std::vector<Utils::QuilToolsAsyncData> receivedAsyncValues;
    std::shared_ptr<AES> aes;
};

}
