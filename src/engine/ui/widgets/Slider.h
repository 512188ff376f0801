#pragma once
#include "engine/events/Event.h"
#include "engine/ui/widgets/Selectable.h"

namespace engine {

/// Chooses a number between two ends by a handle on a line, from left to right.
class Slider : public Selectable, public IDrag {
public:
    /// Grows with the value, inside its parent.
    Ref<SceneObject> fill;
    /// Slides along its parent.
    Ref<SceneObject> handle;
    bool takesWholeNumbers = false;

    Event<float> OnChanged;

    float Value() const { return value; }
    /// Clamped and, if asked for, rounded.
    void SetValue(float newValue);
    void SetWithoutNotice(float newValue);
    void SetRange(float newMinimum, float newMaximum);
    float Minimum() const { return minimum; }

    void OnPointerDown(const PointerEvent& event) override;
    void OnDrag(const PointerEvent& event) override;
    void Fields(FieldVisitor& field) override;

protected:
    void OnEnable() override;

private:
    float Allowed(float wanted) const;
    void TakeFrom(const PointerEvent& event);
    void ShowValue() const;

    float minimum = 0;
    float maximum = 1;
    float value = 0;
};

}
