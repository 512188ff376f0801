#include "quillory/club/controls/buttons/BounceUpAnimation.h"

namespace Quillory::Subscription::UI {

namespace {
const engine::Registered<BounceUpAnimation> registered{"BounceUpAnimation"};
}

void BounceUpAnimation::Fields(engine::FieldVisitor& field) {
    Component::Fields(field);
    field("upCurve", upCurve);
    field("downCurve", downCurve);
    field("upTime", upTime);
    field("downTime", downTime);
    field("upPosition", upPosition);
    field("downPosition", downPosition);
    field("cooldown", cooldown);
    field("initialDelay", initialDelay);
}

void BounceUpAnimation::OnEnable() {
    Object().SetAnchoredPosition(engine::vec2(downPosition));
    Run(Bounce());
}

Routine BounceUpAnimation::Bounce() {
    const auto up = std::make_shared<const engine::Curve>(upCurve);
    const auto down = std::make_shared<const engine::Curve>(downCurve);
    co_await Seconds(initialDelay);
    while (true) {
        co_await (
            moving = engine::Tween::MoveAnchored(Object(), engine::vec2(upPosition), upTime, {.easing = up}));
        co_await (moving = engine::Tween::MoveAnchored(Object(), engine::vec2(downPosition), downTime,
                                                       {.easing = down}));
        co_await Seconds(cooldown);
    }
}

}
