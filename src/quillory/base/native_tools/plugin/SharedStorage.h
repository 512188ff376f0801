#pragma once
#include <filesystem>
#include <mutex>
#include <string>
#include <utility>
#include <vector>

#include "quillory/base/native_tools/InstallTrackerData.h"

namespace ToolsPlugin {

using Quillory::InstallTrackerData;

/// What the publisher's apps keep together on a device, in one file. A change counts at once and is on disk
/// after the next `Save`. From any thread.
class SharedStorage {
public:
    /// Reads the file. One that cannot be read is put aside, not overwritten.
    explicit SharedStorage(std::filesystem::path file);

    std::string Get(const std::string& key, const std::string& fallback);
    void Set(const std::string& key, const std::string& value);
    void Remove(const std::string& key);

    /// Made once for the device.
    std::string DeviceId();

    void AddTracker(InstallTrackerData tracker);
    std::vector<InstallTrackerData> TrackersOf(const std::string& target);
    template <class Test>
    void RemoveTrackers(Test isUnwanted) {
        const std::lock_guard lock(mutex);
        std::erase_if(contents.trackers, isUnwanted);
    }

    void Save();

private:
    struct Contents {
        std::string device_id;
        std::vector<std::pair<std::string, std::string>> values;
        std::vector<InstallTrackerData> trackers;

        void Fields(engine::FieldVisitor& field);
    };

    const std::filesystem::path file;
    std::mutex mutex;
    Contents contents;
    std::mutex fileMutex;
};

}
