#pragma once
#include "engine/events/Event.h"
#include "engine/ui/widgets/Selectable.h"

namespace engine {

/// Is on or off; a click changes it.
class Toggle : public Selectable, public IPointerClick {
public:
    /// Shown while it is on.
    Ref<Graphic> mark;
    /// Only when the value changes, also by code.
    Event<bool> OnChanged;

    bool IsOn() const { return isOn; }
    void SetOn(bool on);
    void SetWithoutNotice(bool on);

    void OnPointerClick(const PointerEvent& event) override;
    void Fields(FieldVisitor& field) override;

protected:
    void OnEnable() override;

private:
    void ShowMark() const;

    bool isOn = false;
};

}
