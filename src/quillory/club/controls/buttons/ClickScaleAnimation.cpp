#include "quillory/club/controls/buttons/ClickScaleAnimation.h"

namespace Quillory::Subscription::UI {

namespace {
const engine::Registered<ClickScaleAnimation> registered{"ClickScaleAnimation"};
}

void ClickScaleAnimation::Fields(engine::FieldVisitor& field) {
    Component::Fields(field);
    field("target", target);
    field("clickedScale", clickedScale);
    field("clickTime", clickTime);
}

void ClickScaleAnimation::OnEnable() {
    target->SetLocalScale(1);
}

void ClickScaleAnimation::OnUpdate() {
    const float step = isClicked ? engine::Time::Delta() : -engine::Time::Delta();
    const float next = std::clamp(clickTimer + step, 0.0f, clickTime);
    if (next == clickTimer) return;
    clickTimer = next;
    const float pressed = engine::Eased(engine::Ease::InOutQuart, clickTimer / clickTime);
    target->SetLocalScale(engine::Mix(engine::vec3(1), clickedScale, pressed));
}

}
