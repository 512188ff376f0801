#pragma once
#include "engine/maths/Maths.h"

namespace Quillory::Subscription {

/// The shape of the screen, as everything of the club is laid out by it.
class ScreenShape {
public:
    static constexpr float NARROWEST_SUPPORTED_ASPECT = 1.24886f;
    static constexpr float WIDEST_SUPPORTED_ASPECT = 2.72596f;
    static constexpr float TABLET_THRESHOLD_ASPECT = 1.5f;
    static bool PortraitMode() { return portraitMode; }
    static bool TabletMode() { return tabletMode; }
    /// The long side to the short one.
    static float ScreenAspectRatio();
    /// Between the value for the screen that is narrowest across the panel's direction of reading (a tall
    /// phone upright, a square tablet on its side) and the one for the widest.
    static float GetDynamicSize(float narrow, float wide);
    static engine::vec2 GetDynamicSize(engine::vec2 narrow, engine::vec2 wide);
    /// Reads the screen's shape. True when a flag changed.
    static bool UpdateOrientationPlacement();

private:
    static inline bool portraitMode = false;
    static inline bool tabletMode = false;
};

}
