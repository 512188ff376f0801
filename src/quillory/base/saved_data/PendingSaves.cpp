#include "quillory/base/saved_data/PendingSaves.h"

#include <condition_variable>
#include <deque>
#include <mutex>

#include "engine/log/Log.h"
#include "engine/time/Threads.h"

namespace Quillory {

namespace {

std::mutex mutex;
std::condition_variable ended;
std::deque<std::function<void()>> waiting;
bool isRunning = false;

void RunAll() {
    std::unique_lock lock(mutex);
    while (!waiting.empty()) {
        const auto write = std::move(waiting.front());
        waiting.pop_front();
        lock.unlock();
        engine::Guarded("writing saved data", write);
        lock.lock();
    }
    isRunning = false;
    ended.notify_all();
}

}

void PendingSaves::Add(std::function<void()> write) {
    const std::lock_guard lock(mutex);
    waiting.push_back(std::move(write));
    if (!std::exchange(isRunning, true)) engine::RunInBackground(&RunAll);
}

void PendingSaves::Finish() {
    std::unique_lock lock(mutex);
    ended.wait(lock, [] { return !isRunning; });
}

void PendingSaves::Drop() {
    std::unique_lock lock(mutex);
    waiting.clear();
    ended.wait(lock, [] { return !isRunning; });
}

}
