#pragma once
#include <chrono>
#include <condition_variable>
#include <functional>
#include <mutex>
#include <thread>

#include "engine/objects/SceneObject.h"

namespace ToolsPlugin {

/// Notices from a thread of its own when frames stand still for too long, though the game is not paused.
class Watchdog : public engine::Component {
public:
    /// `report` is called from that thread, once for each time that the main thread hangs.
    static void Start(std::chrono::milliseconds timeout, std::function<void()> report);

protected:
    void OnUpdate() override;
    void OnPause(bool paused) override;

private:
    using Clock = std::chrono::steady_clock;

    void Watch(std::stop_token stop);

    std::chrono::milliseconds timeout{0};
    std::function<void()> report;

    std::mutex mutex;
    std::condition_variable_any changed;
    Clock::time_point lastFrame;
    bool isPaused = false;
    bool hasReported = false;
    std::jthread thread;
};

}
