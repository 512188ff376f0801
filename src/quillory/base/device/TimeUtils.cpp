#include "quillory/base/device/TimeUtils.h"

#include <algorithm>
#include <limits>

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

}
