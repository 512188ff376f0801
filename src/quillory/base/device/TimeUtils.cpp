#include "quillory/base/device/TimeUtils.h"

#include <algorithm>
#include <limits>

#include "engine/text/Numbers.h"
#include "engine/time/Time.h"
#include "quillory/base/config/AppConfig.h"

namespace Quillory {

namespace {

constexpr float SmallestTime = std::numeric_limits<float>::denorm_min();
constexpr float LongestWithoutConfiguration = 5;

float FrameTime(float longest) {
    return std::clamp(engine::Time::UnscaledDelta(), SmallestTime, std::max(SmallestTime, longest));
}

}

float TimeUtils::capped_unscaled_delta_time() {
    return FrameTime(engine::Time::MaximumDelta());
}

float TimeUtils::GetUnscaledDeltaTime() {
    return FrameTime(AppConfig::settings ? AppConfig::settings->unscaled_delta_time_cap
                                         : LongestWithoutConfiguration);
}

int TimeUtils::FramesPerSecond(float frameSeconds) {
    // A sixtieth of a second is not exactly that.
    constexpr float Tolerance = 0.01f;
    return frameSeconds > 0 ? engine::WholeNumber(1 / frameSeconds + Tolerance) : 0;
}

engine::Task<> TimeUtils::WaitRealSeconds(double seconds) {
    co_await engine::Delay(seconds);
}

}
