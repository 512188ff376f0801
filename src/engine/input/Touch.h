#pragma once
#include <span>

#include "engine/maths/Maths.h"

namespace engine {

enum class TouchPhase { Began, Moved, Stationary, Ended, Cancelled };

/// A finger in one frame.
struct Touch {
    int finger = 0;
    /// Pixels from the lower left.
    vec2 position{0};
    vec2 delta{0};
    TouchPhase phase = TouchPhase::Began;
};

/// The fingers on the screen; the mouse is one. However quick a tap, the finger is seen to begin, to rest at least once
/// and to end, each in a frame of its own.
class Touches {
public:
    static std::span<const Touch> Current();
    /// With false only the first finger is reported.
    static void SetMultiTouch(bool allowed);

    /// What the window, a scripted player or a test feeds in; sampled at the start of the next frame.
    static void Press(int finger, vec2 position);
    static void Move(int finger, vec2 position);
    static void Release(int finger);
    static void CancelAll();

private:
    friend class Frame;
    static void Sample();
};

}
