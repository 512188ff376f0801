#include "quillory/club/controls/inputs/Switches.h"

#include "engine/ui/Image.h"
#include "quillory/club/layout/Offsets.h"
#include "quillory/club/sounds/SubscriptionSoundManager.h"

using engine::Tween;

namespace Quillory::Subscription::UI {

namespace {
const engine::Registered<ToggleButton> registeredButton{
    engine::Registered<ToggleButton>("ToggleButton").Calls("SwitchValue", &ToggleButton::SwitchValue)};
const engine::Registered<ToggleSprite> registeredSprite{
    engine::Registered<ToggleSprite>("ToggleSprite").Calls("Toggle", &ToggleSprite::Toggle)};
}

void ToggleButton::Fields(engine::FieldVisitor& field) {
    Component::Fields(field);
    field("value", value);
    field("background", background);
    field("knob", knob);
    field("enabledColorBackground", enabledColorBackground);
    field("disabledColorBackground", disabledColorBackground);
    field("enabledColorKnob", enabledColorKnob);
    field("disabledColorKnob", disabledColorKnob);
    field("animationDuration", animationDuration);
}

float ToggleButton::KnobPlace(bool isOn) const {
    const float half = knob->Object().Placement().sizeDelta.x * 0.5f;
    return isOn ? WidthOf(background->Object()) - half : half;
}

void ToggleButton::OnEnable() {
    knob->SetColor(value ? enabledColorKnob : disabledColorKnob);
    background->SetColor(value ? enabledColorBackground : disabledColorBackground);
    engine::vec3 place = knob->Object().LocalPosition();
    place.x = KnobPlace(value);
    knob->Object().SetLocalPosition(place);
}

void ToggleButton::OnValueChange(bool newValue) {
    value = newValue;
    OnValueChanged(newValue);
    SubscriptionSoundManager::PlaySound(SubscriptionSound::ButtonClick);
    engine::vec3 place = knob->Object().LocalPosition();
    place.x = KnobPlace(newValue);
    sliding = Tween::MoveLocal(knob->Object(), place, animationDuration);
    colouringKnob = Tween::Tint(*knob, newValue ? enabledColorKnob : disabledColorKnob, animationDuration);
    colouringBackground = Tween::Tint(
        *background, newValue ? enabledColorBackground : disabledColorBackground, animationDuration);
}

void ToggleSprite::Fields(engine::FieldVisitor& field) {
    Component::Fields(field);
    field("image", image);
    field("offSprite", offSprite);
    field("onSprite", onSprite);
    field("defaultState", defaultState);
}

bool ToggleSprite::On() const {
    return image->GetOverrideSprite() == onSprite;
}

void ToggleSprite::SetState(bool on) {
    const auto& sprite = on ? onSprite : offSprite;
    if (!(image->GetOverrideSprite() == sprite)) image->SetOverrideSprite(sprite);
}

}
