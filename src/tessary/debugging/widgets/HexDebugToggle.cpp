#include "tessary/debugging/widgets/HexDebugToggle.h"

#include "engine/ui/Label.h"
#include "engine/ui/widgets/Toggle.h"

namespace Tessary::HexDebug {

namespace {
const engine::Registered<HexDebugToggle> registered{"HexDebugToggle"};
}

void HexDebugToggle::Fields(engine::FieldVisitor& field) {
    Component::Fields(field);
    field("toggle", toggle);
    field("textMesh", textMesh);
    field("toggleObject", toggleObject);
}

void HexDebugToggle::OnWake() {
    ShowState();
}

void HexDebugToggle::OnEnable() {
    Listen(toggle->OnChanged, [this](bool value) {
        onToggleValueChanged(value);
        ShowState();
    });
}

void HexDebugToggle::Init(const std::string& text, bool value, engine::Callback<bool> action) {
    if (textMesh) textMesh->SetText(text);
    Toggle(value);
    onToggleValueChanged = std::move(action);
}

void HexDebugToggle::Toggle(bool value) {
    toggle->SetWithoutNotice(value);
    ShowState();
}

void HexDebugToggle::ShowState() {
    if (toggleObject) toggleObject->SetActive(toggle->IsOn());
}

}
