#include "quillory/club/controls/buttons/BasicButton.h"

#include "engine/ui/CanvasGroup.h"
#include "quillory/club/sounds/SubscriptionSoundManager.h"

namespace Quillory::Subscription::UI {

namespace {
const engine::Registered<BasicButton> registered{"BasicButton"};
}

void BasicButton::Fields(engine::FieldVisitor& field) {
    Component::Fields(field);
    field("calls", calls);
}

void BasicButton::OnPointerClick(const engine::PointerEvent&) {
    if (!engine::CanvasGroup::AllowInput(Object())) return;
    const Ref<BasicButton> self = this;
    engine::CallAll(calls);
    if (self) OnClick(*this);
    SubscriptionSoundManager::PlaySound(SubscriptionSound::ButtonClick);
}

}
