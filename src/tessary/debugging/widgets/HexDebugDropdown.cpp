#include "tessary/debugging/widgets/HexDebugDropdown.h"

#include "engine/ui/widgets/Dropdown.h"

namespace Tessary::HexDebug {

namespace {
const engine::Registered<HexDebugDropdown> registered{"HexDebugDropdown"};
}

void HexDebugDropdown::Fields(engine::FieldVisitor& field) {
    Component::Fields(field);
    field("dropdown", dropdown);
}

void HexDebugDropdown::OnWake() {
    Listen(dropdown->OnChanged, [this](int index) { onDropDownValueChanged(index); });
}

void HexDebugDropdown::Init(std::vector<std::string> options, int selected, engine::Callback<int> action) {
    onDropDownValueChanged = std::move(action);
    dropdown->SetOptions(std::move(options));
    dropdown->SetWithoutNotice(selected);
    onDropDownValueChanged(dropdown->Value());
}

int HexDebugDropdown::DropdownValue() const {
    return dropdown->Value();
}

void HexDebugDropdown::EnableDropdown(bool enabled) {
    dropdown->SetInteractable(enabled);
}

void HexDebugDropdown::SetSelection(int index) {
    dropdown->SetValue(index);
}

}
