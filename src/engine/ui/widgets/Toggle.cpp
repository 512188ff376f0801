#include "engine/ui/widgets/Toggle.h"

#include "engine/authored/Fields.h"
#include "engine/objects/ClassInfo.h"
#include "engine/ui/Graphic.h"

namespace engine {

namespace {
const Registered<Toggle> registered{"Toggle"};
}

void Toggle::Fields(FieldVisitor& field) {
    Selectable::Fields(field);
    field("isOn", isOn);
    field("mark", mark);
}

void Toggle::OnEnable() {
    Selectable::OnEnable();
    ShowMark();
}

void Toggle::ShowMark() const {
    if (mark) mark->SetEnabled(isOn);
}

void Toggle::SetOn(bool on) {
    if (isOn == on) return;
    SetWithoutNotice(on);
    OnChanged(on);
}

void Toggle::SetWithoutNotice(bool on) {
    isOn = on;
    ShowMark();
}

void Toggle::OnPointerClick(const PointerEvent&) {
    if (IsInteractable()) SetOn(!isOn);
}

}
