#pragma once
#include "quillory/Quillory.h"

namespace Quillory::Subscription::UI {

/// Keeps its rectangle clear of notches and system bars: above and below on an upright screen, at the sides
/// on one that lies. Everybody may ask how large they are.
///
/// Sizes are pixels of the screen. What goes into a rectangle is turned into the units of its canvas by
/// `ToUnits`.
class SafeAreaHelper : public engine::Component {
public:
    /// Also raised on the first frame.
    static inline Event<> OnSafeAreaChanged;
    /// Before `OnSafeAreaChanged` of the same frame.
    static inline Event<> OnScreenOrientationChanged;

    /// How far a rectangle that is stretched over the screen has to give way at its lower left and upper
    /// right.
    static engine::vec2 OffsetMin();
    static engine::vec2 OffsetMax();
    static void UpdateRectTransform(engine::SceneObject& rectangle);

    // --- the notch on the side where the device has its camera, 0 where it is elsewhere
    static float TopNotchSize();
    static float BottomNotchSize();
    static float LeftNotchSize();
    static float RightNotchSize();

    static float ToUnits(const engine::SceneObject& element, float pixels);

protected:
    void OnEnable() override;
    void OnDisable() override;
};

}
