#pragma once
#include <memory>

#include "quillory/base/native_tools/IQuilToolsNativeBridge.h"

namespace engine {
class NativeObject;
}

namespace Quillory {

/// Calls the plug-in. Until `Init` has found it, every operation answers as on a device without it.
class QuilToolsAndroid : public IQuilToolsNativeBridge {
public:
    void Init(const std::string& event_object_name) override;
    void SetDebugMode(bool enabled) override;

    void SetValue(const std::string& key, const std::string& value) override;
    std::string GetValue(const std::string& key, const std::string& default_value) override;
    void RemoveValue(const std::string& key) override;

    bool ContainsDataInPackage(const std::string& data) override;
    void RequestDeviceId() override;
    void RequestInstallReferer() override;
    void TrackSubscriptionInstall(const std::string& tracking_url) override;
    void TrackSubscriptionClick(const std::string& ad_bundle_id, const std::string& referrer) override;
    void SetProductionAppId(const std::string& production_app_id) override;
    void SetPlatformName(const std::string& platform_name) override;

    void GetValueAsync(const std::string& key, const std::string& default_value) override;
    void SetValueAsync(const std::string& key, const std::string& value) override;
    void RemoveValueAsync(const std::string& key) override;

    int GetCurrentlyUsedMemory() override;
    int GetTotalAvailableMemory() override;
    std::optional<std::string> GetSharedPrefsValue(const std::string& key) override;

    std::optional<std::string> GetInstallTrackerByTarget(const std::string& target) override;
    void SaveInstallTracker(const InstallTrackerData& data) override;
    void RemoveInstallTackerByTarget(const std::string& target) override;
    void RemoveInstallTackerBySource(const std::string& source) override;
    void RemoveInstallTackerOlderThan(std::int64_t time) override;

private:
    /// So long the main thread may stand still before the plug-in reports it, in milliseconds.
    static constexpr int WATCHDOG_TIMEOUT = 3000;

    void InitNativeBridge(const std::string& event_object_name);
    bool IsReady() const { return nativeBridge && activity; }
    /// Does nothing before the bridge is ready.
    template <class... Args>
    void Call(const char* method, const Args&... args);
    template <class Result, class... Args>
    Result Ask(Result notReady, const char* method, const Args&... args);

    std::shared_ptr<engine::NativeObject> activity;
    std::shared_ptr<engine::NativeObject> context;
    std::shared_ptr<engine::NativeObject> nativeBridge;
};

}
