#pragma once
#include "engine/events/Event.h"
#include "engine/ui/widgets/Selectable.h"

namespace engine {

/// Shows which part of something long is seen, and moves it. 0 is the left or lower end.
class Scrollbar : public Selectable, public IDrag {
public:
    Ref<SceneObject> handle;
    bool isVertical = true;

    /// Whenever the value changes, whoever changes it.
    Event<float> OnChanged;

    float Value() const { return value; }
    void SetValue(float newValue);
    /// How much of the whole is seen, 0 to 1: the length of the handle, which goes when all of it is.
    void SetVisibleShare(float share);

    void OnDrag(const PointerEvent& event) override;
    void Fields(FieldVisitor& field) override;

protected:
    void OnEnable() override;

private:
    void ShowValue() const;

    float value = 0;
    float visibleShare = 1;
};

}
