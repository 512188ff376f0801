#pragma once
#include "engine/ui/pointer/PointerEvents.h"
#include "quillory/Quillory.h"

namespace engine {
class Image;
class Sprite;
}

namespace Quillory::Subscription::UI {

/// A switch whose knob slides from one side to the other.
class ToggleButton : public engine::Component {
public:
    Event<bool> OnValueChanged;

    bool Value() const { return value; }
    /// Shows when it is next switched on.
    void SetValue(bool newValue) { value = newValue; }
    /// Tells the listeners, clicks and slides.
    void OnValueChange(bool newValue);
    void SwitchValue() { OnValueChange(!value); }

    void Fields(engine::FieldVisitor& field) override;

protected:
    void OnEnable() override;

private:
    float KnobPlace(bool isOn) const;

    bool value = false;
    Ref<engine::Image> background;
    Ref<engine::Image> knob;
    engine::Color enabledColorBackground;
    engine::Color disabledColorBackground;
    engine::Color enabledColorKnob;
    engine::Color disabledColorKnob;
    float animationDuration = 0.25f;
    engine::TweenSlot sliding;
    engine::TweenSlot colouringKnob;
    engine::TweenSlot colouringBackground;
};

/// An image that shows one of two pictures.
class ToggleSprite : public engine::Component {
public:
    bool On() const;
    void SetState(bool on);
    void Toggle() { SetState(!On()); }

    void Fields(engine::FieldVisitor& field) override;

protected:
    void OnWake() override { SetState(defaultState); }
    void OnEnable() override { SetState(On()); }

private:
    Ref<engine::Image> image;
    Asset<engine::Sprite> offSprite;
    Asset<engine::Sprite> onSprite;
    bool defaultState = false;
};

}
