#include "quillory/club/panel/menu/SubscriptionAudioButton.h"

#include "engine/ui/Image.h"
#include "quillory/club/layout/Offsets.h"
#include "quillory/club/sounds/SubscriptionSoundManager.h"

namespace Quillory::Subscription::UI {

namespace {
const engine::Registered<SubscriptionAudioButton> registered{"SubscriptionAudioButton"};
}

void SubscriptionAudioButton::Fields(engine::FieldVisitor& field) {
    Component::Fields(field);
    field("type", type);
    field("root", root);
    field("holder", holder);
    field("image", image);
    field("enabledSprite", enabledSprite);
    field("disabledSprite", disabledSprite);
}

IndicatorController& SubscriptionAudioButton::IndicatorOf(SubscriptionAudioType type) {
    switch (type) {
        case SubscriptionAudioType::Music:
            return IndicatorManager::GetController(IndicatorType::Music);
        case SubscriptionAudioType::Vibrations:
            return IndicatorManager::GetController(IndicatorType::Vibration);
        default:
            return IndicatorManager::GetController(IndicatorType::Sounds);
    }
}

void SubscriptionAudioButton::OnWake() {
    if (type != SubscriptionAudioType::Vibrations) return;
    auto& vibration = IndicatorOf(type);
    Listen(vibration.OnEnabledChanged, [this](bool isOffered) { Object().SetActive(isOffered); });
    Object().SetActive(vibration.Enabled());
}

void SubscriptionAudioButton::SetState(bool isOn) {
    image->SetSprite(isOn ? enabledSprite : disabledSprite);
}

void SubscriptionAudioButton::UpdateShowHidePos(float progress) {
    constexpr float WAY = -3;
    engine::vec3 place = holder->LocalPosition();
    place.x = WAY * root->LocalRect().size.x * (1 - progress);
    PutAtLocal(*holder, place);
}

void SubscriptionAudioButton::OnPointerUp(const engine::PointerEvent&) {
    OnClick(type);
    SubscriptionSoundManager::PlaySound(SubscriptionSound::ButtonClick);
}

}
