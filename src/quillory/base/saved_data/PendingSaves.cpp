#include "quillory/base/saved_data/PendingSaves.h"

#include <condition_variable>
#include <deque>
#include <mutex>

#include "engine/log/Log.h"
#include "engine/time/Threads.h"
#include "quillory/base/saved_data/SavedDataFile.h"

namespace Quillory {

namespace {

std::mutex mutex;
std::condition_variable ended;
std::deque<std::function<void()>> pending_saves;
bool isRunning = false;

/// Belongs to the save under way.
SavedPairs copy;

void RunAll() {
    std::unique_lock lock(mutex);
    while (!pending_saves.empty()) {
        const auto save = std::move(pending_saves.front());
        pending_saves.pop_front();
        lock.unlock();
        engine::Guarded("writing saved data", save);
        lock.lock();
    }
    isRunning = false;
    ended.notify_all();
}

void AddTaskToList(std::function<void()> save) {
    const std::lock_guard lock(mutex);
    pending_saves.push_back(std::move(save));
    if (!std::exchange(isRunning, true)) engine::RunInBackground(&RunAll);
}

}

void PendingSaves::Add(std::vector<Change> changes, std::filesystem::path folder) {
    AddTaskToList([changes = std::move(changes), folder = std::move(folder)] {
        for (const auto& [key, value] : changes) {
            if (value) {
                copy.Set(key, *value);
            } else {
                copy.Remove(key);
            }
        }
        SavedDataFile::Write(SavedDataFile::GenerateJSON(copy), folder);
    });
}

void PendingSaves::Add(std::string text, std::filesystem::path folder) {
    AddTaskToList(
        [text = std::move(text), folder = std::move(folder)] { SavedDataFile::Write(text, folder); });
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
