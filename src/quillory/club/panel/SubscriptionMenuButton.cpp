#include "quillory/club/panel/SubscriptionMenuButton.h"

#include "quillory/club/analytics/SubscriptionPlacement.h"
#include "quillory/club/config/ContentTabType.h"
#include "quillory/club/panel/SubscriptionRoot.h"
#include "quillory/club/sounds/SubscriptionSoundManager.h"

namespace Quillory::Subscription::UI {

namespace {

const engine::Registered<SubscriptionMenuButton> registered{"SubscriptionMenuButton"};

/// Swings further than the engine's own.
float InOutBack(float time) {
    constexpr float OVERSHOOT = 1.70158f * 1.525f;
    const auto half = [](float x) { return x * x * ((OVERSHOOT + 1) * x - OVERSHOOT) * 0.5f; };
    return time < 0.5f ? half(2 * time) : 1 - half(2 - 2 * time);
}

}

void SubscriptionMenuButton::Fields(engine::FieldVisitor& field) {
    Component::Fields(field);
    field("root", root);
    field("animate", animate);
    field("animationTime", animationTime);
    field("appearedAnchoredPos", appearedAnchoredPos);
    field("disappearedAnchoredPos", disappearedAnchoredPos);
}

void SubscriptionMenuButton::OnUpdate() {
    if (!animate) return;
    const float step = SubscriptionRoot::IsOpen() ? engine::Time::Delta() : -engine::Time::Delta();
    openCloseTimer = std::clamp(openCloseTimer + step, 0.0f, animationTime);
    const engine::vec2 place =
        engine::Mix(appearedAnchoredPos, disappearedAnchoredPos, InOutBack(openCloseTimer / animationTime));
    if (!engine::AreSame(root->Placement().anchoredPosition, place)) root->SetAnchoredPosition(place);
}

void SubscriptionMenuButton::OnPointerUp(const engine::PointerEvent&) {
    SubscriptionRoot::BackgroundOverlayEnabled = true;
    OnClick(*this);
    SubscriptionSoundManager::PlaySound(SubscriptionSound::ButtonClick);
    SubscriptionRoot::Open(ContentTabType::None, SubscriptionButtonPlacement::intro, "rootButton");
}

}
