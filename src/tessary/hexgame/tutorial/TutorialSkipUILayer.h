#pragma once
#include "engine/ui/pointer/PointerEvents.h"
#include "tessary/Tessary.h"

namespace Tessary::HexGame {

/// Lies over the whole screen while something plays that a tap may skip.
class TutorialSkipUILayer : public Component, public engine::IPointerDown, public engine::IPointerUp {
public:
    /// Pixels of the screen. A finger that moves further was not meant as a tap.
    static constexpr float TOUCH_MAX_MOVE_DISTANCE = 25;

    Event<> OnSkip;

    void EnableLayer(bool isEnabled);

    void OnPointerDown(const engine::PointerEvent& event) override;
    void OnPointerUp(const engine::PointerEvent& event) override;

private:
    bool isBeingTouched = false;
    vec2 initTouchPos{0};
};

}
