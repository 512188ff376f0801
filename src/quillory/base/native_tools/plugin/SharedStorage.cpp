#include "quillory/base/native_tools/plugin/SharedStorage.h"

#include <algorithm>

#include "engine/authored/Record.h"
#include "engine/files/Crypto.h"
#include "engine/files/Files.h"
#include "engine/log/Log.h"

using engine::Files;

namespace ToolsPlugin {

SharedStorage::SharedStorage(std::filesystem::path place) : file(std::move(place)) {
    try {
        if (const auto text = Files::ReadText(file)) contents = engine::ReadRecord<Contents>(*text);
    } catch (const std::exception& error) {
        const std::filesystem::path aside = file.native() + ".unreadable";
        std::error_code failed;
        std::filesystem::rename(file, aside, failed);
        engine::Log::Error(file.native() + " cannot be read: " + error.what() +
                           (failed ? "" : ". It is kept as " + aside.native()));
    }
}

std::string SharedStorage::Get(const std::string& key, const std::string& fallback) {
    const std::lock_guard lock(mutex);
    const auto found = std::ranges::find(contents.values, key, &std::pair<std::string, std::string>::first);
    return found == contents.values.end() ? fallback : found->second;
}

void SharedStorage::Set(const std::string& key, const std::string& value) {
    const std::lock_guard lock(mutex);
    const auto found = std::ranges::find(contents.values, key, &std::pair<std::string, std::string>::first);
    if (found == contents.values.end()) {
        contents.values.emplace_back(key, value);
    } else {
        found->second = value;
    }
}

void SharedStorage::Remove(const std::string& key) {
    const std::lock_guard lock(mutex);
    std::erase_if(contents.values, [&](const auto& entry) { return entry.first == key; });
}

std::string SharedStorage::DeviceId() {
    const std::lock_guard lock(mutex);
    if (contents.device_id.empty()) contents.device_id = engine::RandomIdentifier();
    return contents.device_id;
}

void SharedStorage::AddTracker(InstallTrackerData tracker) {
    const std::lock_guard lock(mutex);
    contents.trackers.push_back(std::move(tracker));
}

std::vector<InstallTrackerData> SharedStorage::TrackersOf(const std::string& target) {
    const std::lock_guard lock(mutex);
    std::vector<InstallTrackerData> found;
    std::ranges::copy_if(contents.trackers, std::back_inserter(found),
                         [&](const InstallTrackerData& tracker) { return tracker.target == target; });
    return found;
}

void SharedStorage::Save() {
    const std::lock_guard oneAtATime(fileMutex);
    std::string text;
    {
        const std::lock_guard lock(mutex);
        text = engine::WriteRecord(contents).Write(4);
    }
    std::filesystem::create_directories(file.parent_path());
    Files::Write(file, text);
}

void SharedStorage::Contents::Fields(engine::FieldVisitor& field) {
    field("device_id", device_id);
    field("values", values);
    field("trackers", trackers);
}

}
