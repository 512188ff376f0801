#pragma once
#include "engine/objects/routines/Task.h"

namespace Quillory {

/// The length of this frame in real seconds, never 0, for the packages' timers.
class TimeUtils {
public:
    /// At most the engine's longest frame. Every timer of the packages counts with it.
    static float capped_unscaled_delta_time();
    /// At most so long.
    static float UnscaledDelta(float longest);
    /// The whole number that belongs to a frame of this length, 0 for one without length.
    static int FramesPerSecond(float frameSeconds);
    /// For routines, whose own waits follow the speed of the game.
    static engine::Task<> WaitRealSeconds(double seconds);
};

}
