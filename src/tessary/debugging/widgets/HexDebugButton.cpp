#include "tessary/debugging/widgets/HexDebugButton.h"

#include "engine/ui/Label.h"
#include "engine/ui/widgets/Button.h"

namespace Tessary::HexDebug {

namespace {
const engine::Registered<HexDebugButton> registered{"HexDebugButton"};
}

void HexDebugButton::Fields(engine::FieldVisitor& field) {
    Component::Fields(field);
    field("button", button);
    field("textMesh", textMesh);
}

void HexDebugButton::OnEnable() {
    Listen(button->OnClick, [this] { onButtonClick(); });
}

void HexDebugButton::Init(const std::string& text, Action action) {
    textMesh->SetText(text);
    onButtonClick = std::move(action);
}

}
