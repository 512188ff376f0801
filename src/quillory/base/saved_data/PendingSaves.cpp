#include "quillory/base/saved_data/PendingSaves.h"

#include <condition_variable>
#include <deque>
#include <mutex>

#include "engine/log/Log.h"
#include "engine/time/Threads.h"
#include "quillory/base/saved_data/SavedDataFile.h"

namespace Quillory {

namespace {

struct Save {
    std::filesystem::path folder;
    std::vector<PendingSaves::Change> changes;
    /// In place of the copy.
    std::optional<std::string> text;
};

std::mutex mutex;
std::condition_variable ended;
std::deque<Save> pending_saves;
bool isRunning = false;

/// Belongs to the save under way.
SavedPairs copy;

void Run(const Save& save) {
    for (const auto& [key, value] : save.changes) {
        if (value) {
            copy.Set(key, *value);
        } else {
            copy.Remove(key);
        }
    }
    SavedDataFile::Write(save.text ? *save.text : SavedDataFile::GenerateJSON(copy), save.folder);
}

void RunAll() {
    std::unique_lock lock(mutex);
    while (!pending_saves.empty()) {
        const Save save = std::move(pending_saves.front());
        pending_saves.pop_front();
        lock.unlock();
        engine::Guarded("writing saved data", [&] { Run(save); });
        lock.lock();
    }
    isRunning = false;
    ended.notify_all();
}

/// With the mutex locked.
void Begin() {
    if (!std::exchange(isRunning, true)) engine::RunInBackground(&RunAll);
}

}

void PendingSaves::Add(std::vector<Change> changes, std::filesystem::path folder) {
    const std::lock_guard lock(mutex);
    // One that still waits takes them along, or they would pile up at a slow disk.
    if (!pending_saves.empty() && !pending_saves.back().text && pending_saves.back().folder == folder) {
        std::ranges::move(changes, std::back_inserter(pending_saves.back().changes));
    } else {
        pending_saves.push_back({std::move(folder), std::move(changes), {}});
    }
    Begin();
}

void PendingSaves::Add(std::string text, std::filesystem::path folder) {
    const std::lock_guard lock(mutex);
    pending_saves.push_back({std::move(folder), {}, std::move(text)});
    Begin();
}

bool PendingSaves::AreUnderWay() {
    const std::lock_guard lock(mutex);
    return isRunning;
}

void PendingSaves::Finish() {
    std::unique_lock lock(mutex);
    ended.wait(lock, [] { return !isRunning; });
}

void PendingSaves::Reset() {
    std::unique_lock lock(mutex);
    pending_saves.clear();
    ended.wait(lock, [] { return !isRunning; });
    copy = {};
}

}
