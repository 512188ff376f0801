#include "quillory/base/device/TimeUtils.h"

#include <algorithm>
#include <limits>

#include "engine/text/Numbers.h"
#include "engine/time/Time.h"

namespace Quillory {

namespace {

constexpr float SmallestTime = std::numeric_limits<float>::denorm_min();

}

float TimeUtils::UnscaledDelta(float longest) {
    return std::clamp(engine::Time::UnscaledDelta(), SmallestTime, std::max(SmallestTime, longest));
}

float TimeUtils::capped_unscaled_delta_time() {
    return UnscaledDelta(engine::Time::MaximumDelta());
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
