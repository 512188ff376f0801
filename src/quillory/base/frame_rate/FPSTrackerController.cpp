#include "quillory/base/frame_rate/FPSTrackerController.h"

#include "engine/text/Numbers.h"
#include "quillory/base/config/AppConfig.h"
#include "quillory/base/device/TimeUtils.h"

namespace Quillory {

namespace {

constexpr int SECONDS_IN_MINUTE = 60;

struct Count {
    std::int64_t frames = 0;
    /// Seconds.
    double time = 0;

    void Add(double frameTime) {
        ++frames;
        time += frameTime;
    }
    int Rate() const {
        return engine::WholeNumber(engine::RoundToEven(static_cast<double>(frames) / time, 0));
    }
};

Count total;
Count lastMinute;
std::unique_ptr<IFPSTrackerListener> fpsTracker;

float LongestFrame() {
    constexpr float WithoutConfiguration = 5;
    return AppConfig::settings ? AppConfig::settings->unscaled_delta_time_cap : WithoutConfiguration;
}

}

void FPSTrackerController::Init() {
    total = {};
    lastMinute = {};
}

void FPSTrackerController::Update() {
    const double frameTime = TimeUtils::UnscaledDelta(LongestFrame());
    total.Add(frameTime);
    lastMinute.Add(frameTime);
    if (total.time < static_cast<double>((MinutesPassed + 1) * SECONDS_IN_MINUTE)) return;

    ++MinutesPassed;
    LastTotalFps = total.Rate();
    LastMinuteFps = lastMinute.Rate();
    lastMinute = {};
    FpsTracked(MinutesPassed, LastTotalFps, LastMinuteFps);
    if (fpsTracker && fpsTracker->CanSendEvent())
        fpsTracker->Track(static_cast<int>(MinutesPassed) * SECONDS_IN_MINUTE, LastTotalFps, LastMinuteFps);
}

void FPSTrackerController::SetFpsTracker(std::unique_ptr<IFPSTrackerListener> tracker) {
    if (!fpsTracker) fpsTracker = std::move(tracker);
}

}
