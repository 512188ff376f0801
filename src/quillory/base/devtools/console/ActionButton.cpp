#include "quillory/base/devtools/console/ActionButton.h"

#include "engine/input/Touch.h"

namespace Quillory {

namespace {
const engine::Registered<ActionButton> registered{"ActionButton"};
}

void ActionButton::OnUpdate() {
    const auto touches = engine::Touches::Current();
    if (touches.empty() || touches.front().phase != engine::TouchPhase::Began) return;
    const auto corners = Object().WorldCorners();
    const engine::vec2 lowest(corners[0]), highest(corners[2]);
    const bool isInside = engine::Rectangle{lowest, highest - lowest}.Contains(touches.front().position);
    actions_couted = isInside ? actions_couted + 1 : 0;
}

}
