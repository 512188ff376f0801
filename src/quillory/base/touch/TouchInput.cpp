#include "quillory/base/touch/TouchInput.h"

#include <glm/geometric.hpp>

namespace Quillory {

TouchInput::TouchInput(const engine::Touch& began)
    : OriginalTouchPos(began.position), LastTouchPos(began.position), Touch(began) {}

void TouchInput::AddNewFrame(const engine::Touch& touch) {
    frameDeltaPosition = touch.position - LastTouchPos;
    ClickDistanceMoved += glm::length(frameDeltaPosition);
    LastTouchPos = touch.position;
}

void TouchInput::UpdateTouch(const engine::Touch& touch) {
    Touch = touch;
    AddNewFrame(touch);
}

}
