#include "quillory/base/native_tools/plugin/Watchdog.h"

namespace ToolsPlugin {

void Watchdog::Start(std::chrono::milliseconds timeout, std::function<void()> report) {
    engine::SceneObject& object = engine::SceneObject::Create("[Watchdog]");
    object.SetPersistent();
    auto& watchdog = object.Add<Watchdog>();
    watchdog.timeout = timeout;
    watchdog.report = std::move(report);
    watchdog.lastFrame = Clock::now();
    watchdog.thread = std::jthread([&watchdog](std::stop_token stop) { watchdog.Watch(stop); });
}

void Watchdog::OnUpdate() {
    const std::lock_guard lock(mutex);
    lastFrame = Clock::now();
    if (std::exchange(hasReported, false)) changed.notify_one();
}

void Watchdog::OnPause(bool paused) {
    const std::lock_guard lock(mutex);
    lastFrame = Clock::now();
    isPaused = paused;
    changed.notify_one();
}

void Watchdog::Watch(std::stop_token stop) {
    std::unique_lock lock(mutex);
    while (!stop.stop_requested()) {
        const auto due = lastFrame + timeout;
        if (isPaused || hasReported) {
            changed.wait(lock, stop, [this] { return !isPaused && !hasReported; });
        } else if (Clock::now() < due) {
            changed.wait_until(lock, stop, due, [this] { return isPaused; });
        } else {
            hasReported = true;
            lock.unlock();
            report();
            lock.lock();
        }
    }
}

}
