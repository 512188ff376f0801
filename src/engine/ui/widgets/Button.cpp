#include "engine/ui/widgets/Button.h"

#include "engine/authored/Fields.h"
#include "engine/objects/ClassInfo.h"

namespace engine {

namespace {
const Registered<Button> registered{"Button"};
}

void Button::Fields(FieldVisitor& field) {
    Selectable::Fields(field);
    field("calls", calls);
}

void Button::OnPointerClick(const PointerEvent&) {
    if (!IsInteractable()) return;
    CallAll(calls);
    OnClick();
}

}
