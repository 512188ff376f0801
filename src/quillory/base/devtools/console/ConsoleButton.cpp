#include "quillory/base/devtools/console/ConsoleButton.h"

#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "engine/ui/widgets/Button.h"

namespace Quillory {

namespace {
const engine::Registered<ConsoleButton> registered{"ConsoleButton"};
}

void ConsoleButton::Fields(engine::FieldVisitor& field) {
    Component::Fields(field);
    field("button", button);
    field("warningImage", warningImage);
    field("text", text);
    field("chosenMark", chosenMark);
}

void ConsoleButton::OnWake() {
    Listen(button->OnClick, [this] { OnClick(); });
}

void ConsoleButton::SetButtonText(std::string_view newText) {
    buttonName = newText;
    text->SetText(buttonName);
}

engine::Color ConsoleButton::WarningColor() const {
    return warningImage->GetColor();
}

void ConsoleButton::SetWarningColor(const engine::Color& color) {
    warningImage->SetColor(color);
    OnWarningImageUpdate();
}

bool ConsoleButton::WarningEnabled() const {
    return warningImage->Object().IsActive();
}

void ConsoleButton::SetWarningEnabled(bool enabled) {
    warningImage->Object().SetActive(enabled);
    OnWarningImageUpdate();
}

void ConsoleButton::SetChosen(bool chosen) {
    chosenMark->SetActive(chosen);
}

}
