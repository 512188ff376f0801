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

/// The fingers on the screen; the mouse is one. However quick a tap, the finger is seen to begin, to rest at
/// least once and to end, each in a frame of its own, and it never ends at a place where it was not seen
/// before.
class Touches {
public:
    /// The mouse's left button as a finger.
    static constexpr int Mouse = 0;

    /// In the order in which they came down.
    static std::span<const Touch> Current();
    /// With false only the first finger is reported.
    static void SetMultiTouch(bool allowed);
    /// How far the mouse wheel turned in this frame: x to the right, y away from the hand.
    static vec2 Wheel();
    /// Where the mouse is now, pressed or not.
    static vec2 Pointer();

    /// What the window, a scripted player or a test feeds in; sampled at the start of the next frame.
    static void Press(int finger, vec2 position);
    static void Move(int finger, vec2 position);
    static void Release(int finger);
    static void TurnWheel(vec2 lines);
    /// The phone took the fingers away: a call, another app, a native screen.
    static void CancelAll();

    /// Makes what was fed in the fingers of this frame. Part of `SampleInput`.
    static void Sample();

    /// While it lives, all fingers belong to another screen over the game. Those that the game knew are
    /// cancelled in its next frame.
    class Elsewhere {
    public:
        Elsewhere();
        ~Elsewhere();
        Elsewhere(const Elsewhere&) = delete;
        Elsewhere& operator=(const Elsewhere&) = delete;
    };
};

}
