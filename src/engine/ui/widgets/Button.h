#pragma once
#include "engine/events/Event.h"
#include "engine/ui/widgets/Selectable.h"
#include "engine/ui/widgets/WiredCall.h"

namespace engine {

/// Can be clicked.
class Button : public Selectable, public IPointerClick {
public:
    /// Only while it is interactable. Authored calls come first.
    Event<> OnClick;

    void OnPointerClick(const PointerEvent& event) override;
    void Fields(FieldVisitor& field) override;

private:
    std::vector<WiredCall> calls;
};

}
