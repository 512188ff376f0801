#pragma once
#include <cstdint>
#include <optional>
#include <string>

namespace Quillory {

struct InstallTrackerData;

/// What the native tools plug-in can do. By itself every operation answers as on a device without the
/// plug-in. Keys and values of the store come enciphered.
class IQuilToolsNativeBridge {
public:
    virtual ~IQuilToolsNativeBridge() = default;

    virtual void Init(const std::string& event_object_name) {}
    virtual void SetDebugMode(bool enabled) {}

    virtual void SetValue(const std::string& key, const std::string& value) {}
    virtual std::string GetValue(const std::string& key, const std::string& default_value) {
        return default_value;
    }
    virtual void RemoveValue(const std::string& key) {}

    /// The app's manifest holds the text.
    virtual bool ContainsDataInPackage(const std::string& data) { return false; }
    /// Answered by an event, like the next one.
    virtual void RequestDeviceId() {}
    virtual void RequestInstallReferer() {}
    virtual void TrackSubscriptionInstall(const std::string& tracking_url) {}
    virtual void TrackSubscriptionClick(const std::string& ad_bundle_id, const std::string& referrer) {}
    virtual void SetProductionAppId(const std::string& production_app_id) {}
    virtual void SetPlatformName(const std::string& platform_name) {}

    /// Answered by an event, like the next one.
    virtual void GetValueAsync(const std::string& key, const std::string& default_value) {}
    virtual void SetValueAsync(const std::string& key, const std::string& value) {}
    virtual void RemoveValueAsync(const std::string& key) {}

    virtual std::optional<std::string> GetSharedStoragePath() { return {}; }
    virtual std::string encryptAES256(const std::string& data) { return {}; }
    virtual std::string decryptAES256(const std::string& data) { return {}; }

    /// Megabytes, -1 where they are unknown.
    virtual int GetCurrentlyUsedMemory() { return -1; }
    virtual int GetTotalAvailableMemory() { return -1; }
    virtual std::optional<std::string> GetSharedPrefsValue(const std::string& key) { return {}; }

    /// A JSON list of records, or nothing.
    virtual std::optional<std::string> GetInstallTrackerByTarget(const std::string& target) { return {}; }
    virtual void SaveInstallTracker(const InstallTrackerData& data) {}
    virtual void RemoveInstallTackerByTarget(const std::string& target) {}
    virtual void RemoveInstallTackerBySource(const std::string& source) {}
    /// In seconds since 1970.
    virtual void RemoveInstallTackerOlderThan(std::int64_t time) {}
};

/// The other mobile platform has no such plug-in.
class QuilToolsIOS : public IQuilToolsNativeBridge {};

}
