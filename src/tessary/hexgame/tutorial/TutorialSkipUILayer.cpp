#include "tessary/hexgame/tutorial/TutorialSkipUILayer.h"

namespace Tessary::HexGame {

namespace {
const engine::Registered<TutorialSkipUILayer> registered{"TutorialSkipUILayer"};
}

void TutorialSkipUILayer::EnableLayer(bool isEnabled) {
    isBeingTouched = false;
    Object().SetActive(isEnabled);
}

void TutorialSkipUILayer::OnPointerDown(const engine::PointerEvent& event) {
    if (isBeingTouched) return;
    isBeingTouched = true;
    initTouchPos = event.position;
}

void TutorialSkipUILayer::OnPointerUp(const engine::PointerEvent& event) {
    if (!std::exchange(isBeingTouched, false)) return;
    if (glm::distance(event.position, initTouchPos) < TOUCH_MAX_MOVE_DISTANCE) OnSkip();
}

}
