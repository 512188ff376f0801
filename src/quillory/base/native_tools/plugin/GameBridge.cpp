#include <chrono>

#include "engine/authored/Record.h"
#include "engine/files/Content.h"
#include "engine/files/Files.h"
#include "engine/log/Log.h"
#include "engine/native/Native.h"
#include "engine/settings/Platform.h"
#include "engine/settings/Settings.h"
#include "engine/time/Threads.h"
#include "quillory/base/native_tools/plugin/SharedStorage.h"
#include "quillory/base/native_tools/plugin/Watchdog.h"
#include "quillory/base/native_tools/QuilToolsEvents.h"

using engine::NativeObject;
using Quillory::Utils::QuilToolsAsyncData;

namespace ToolsPlugin {

namespace {

int Megabytes(std::int64_t bytes) {
    return static_cast<int>(bytes / 1'048'576);
}

/// Stands for the plug-in on a desktop. Like the real one, it answers every request, from another thread.
class GameBridge : public NativeObject, public std::enable_shared_from_this<GameBridge> {
public:
    GameBridge() {
        AddStart();
        AddStore();
        AddTrackers();
        AddDevice();
        AddNotices();
    }

private:
    using Object = std::shared_ptr<NativeObject>;

    void AddStart() {
        Method("getInstance", [this](Object /*activity*/) -> Object { return shared_from_this(); });
        Method("setEventObjectName", [](std::string) {});
        Method("setEventDispatcherListener", [this](Object proxy) { listener = std::move(proxy); });
        Method("init", [](Object /*activity*/, Object /*context*/) {});
        Method("initAnrWatchdog", [this](int milliseconds) {
            Watchdog::Start(std::chrono::milliseconds(milliseconds), [this, milliseconds] {
                Send("receivedANR",
                     "The main thread has stood still for " + std::to_string(milliseconds) + " ms");
            });
        });
    }

    void AddStore() {
        Method("setValue", [this](std::string key, std::string value) {
            storage.Set(key, value);
            storage.Save();
        });
        Method("getValue",
               [this](std::string key, std::string fallback) { return storage.Get(key, fallback); });
        Method("removeValue", [this](std::string key) {
            storage.Remove(key);
            storage.Save();
        });
        Method("setValueAsync", [this](std::string key, std::string value) {
            storage.Set(key, value);
            SaveAndAnswer({std::string(QuilToolsAsyncData::EVENT_SET), key, ""});
        });
        Method("getValueAsync", [this](std::string key, std::string fallback) {
            Answer({std::string(QuilToolsAsyncData::EVENT_GET), key, storage.Get(key, fallback)});
        });
        Method("removeValueAsync", [this](std::string key) {
            storage.Remove(key);
            SaveAndAnswer({std::string(QuilToolsAsyncData::EVENT_REMOVE), key, ""});
        });
    }

    void AddTrackers() {
        Method("saveInstallTrackerData", [this](std::string json) {
            storage.AddTracker(engine::ReadRecord<InstallTrackerData>(json));
            SaveInBackground();
        });
        Method("getInstallTrackerByTarget", [this](std::string target) {
            return engine::WriteRecord(storage.TrackersOf(target)).Write();
        });
        Method("removeInstallTrackerByTarget", [this](std::string target) {
            RemoveTrackers([&](const InstallTrackerData& tracker) { return tracker.target == target; });
        });
        Method("removeInstallTrackerBySource", [this](std::string source) {
            RemoveTrackers([&](const InstallTrackerData& tracker) { return tracker.source == source; });
        });
        Method("removeInstallTrackerOlderThan", [this](std::int64_t time) {
            RemoveTrackers([&](const InstallTrackerData& tracker) { return tracker.timestamp < time; });
        });
    }

    void AddDevice() {
        Method("requestDeviceId", [this] {
            engine::RunInBackground([this] {
                const std::string id = storage.DeviceId();
                Save();
                Send("receivedDeviceAppSetId", id);
            });
        });
        Method("requestInstallReferer", [this] {
            const std::string referrer = engine::Settings::Text("install_referrer");
            engine::RunInBackground([this, referrer] {
                Send("receivedInstallReferer", referrer.empty() ? std::nullopt : std::optional(referrer));
            });
        });
        Method("getCurrentlyUsedMemory", [] { return Megabytes(engine::Platform::UsedMemory()); });
        Method("getTotalAvailableMemory", [] { return Megabytes(engine::Platform::TotalMemory()); });
        Method("getSharedPrefsValue", [] { return std::optional<std::string>(); });
        // On a desktop, the settings are what the app's package tells of itself.
        Method("containsDataInPackage", [](std::string text) {
            return engine::ReadPackagedText("settings.json").value_or("").find(text) != std::string::npos;
        });
    }

    /// What the real one passes on to its servers ends here, in the log of calls.
    void AddNotices() {
        Method("setDebugMode", [](bool) {});
        Method("setProductionAppId", [](std::string) {});
        Method("setPlatformName", [](std::string) {});
        Method("trackSubscriptionInstall", [](std::string /*url*/) {});
        Method("trackSubscriptionClick", [](std::string /*bundleId*/, std::string /*referrer*/) {});
    }

    template <class Test>
    void RemoveTrackers(Test isUnwanted) {
        storage.RemoveTrackers(isUnwanted);
        SaveInBackground();
    }

    /// Whoever asked waits without end, so he gets his answer also when the disk is full.
    void Save() {
        engine::Guarded("saving what the apps share", [this] { storage.Save(); });
    }
    void SaveInBackground() {
        engine::RunInBackground([this] { Save(); });
    }
    void SaveAndAnswer(QuilToolsAsyncData data) {
        engine::RunInBackground([this, data = std::move(data)] {
            Save();
            Send("receivedAsyncValue", engine::WriteRecord(data).Write());
        });
    }
    void Answer(QuilToolsAsyncData data) {
        engine::RunInBackground([this, data = std::move(data)] {
            Send("receivedAsyncValue", engine::WriteRecord(data).Write());
        });
    }

    void Send(std::string key, std::optional<std::string> value) {
        const Quillory::Utils::QuilToolsEventData event{std::move(key), std::move(value)};
        if (listener) listener->Call("sendToGame", engine::WriteRecord(event).Write());
    }

    // Of one device, whatever the game does with its own saved data.
    SharedStorage storage{engine::DataFolder::Get() / "native" / "shared-storage.json"};
    Object listener;
};

const engine::RegisteredNative<GameBridge> registered{Quillory::Utils::ANDROID_NATIVE_BRIDGE_CLASS};

}

}
