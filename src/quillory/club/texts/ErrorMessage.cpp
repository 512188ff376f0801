#include "quillory/club/texts/ErrorMessage.h"

#include "engine/settings/Platform.h"
#include "engine/ui/Label.h"

namespace Quillory::Subscription::UI {

namespace {
const engine::Registered<ErrorMessage> registeredError{
    engine::Registered<ErrorMessage>("ErrorMessage").Calls("Hide", &ErrorMessage::Hide)};
const engine::Registered<CopyToClipboardUtility> registeredCopy{
    engine::Registered<CopyToClipboardUtility>("CopyToClipboardUtility")
        .Calls("CopyCodeToClipboard", &CopyToClipboardUtility::CopyCodeToClipboard)};
}

void ErrorMessage::Fields(engine::FieldVisitor& field) {
    Component::Fields(field);
    field("enableOnDisplay", enableOnDisplay);
    field("textComponent", textComponent);
}

void ErrorMessage::EnableComponents(bool state) {
    for (const auto& object : enableOnDisplay)
        if (object) object->SetActive(state);
}

void ErrorMessage::ShowError(std::string_view error) {
    EnableComponents(true);
    std::string text;
    while (!error.empty()) {
        const std::string_view line = error.substr(0, error.find(SEPERATOR));
        error.remove_prefix(std::min(line.size() + 1, error.size()));
        if (!line.empty()) text += "<sprite=0, tint=1>" + std::string(line) + "\n";
    }
    textComponent->SetText(std::move(text));
}

void CopyToClipboardUtility::Fields(engine::FieldVisitor& field) {
    Component::Fields(field);
    field("textField", textField);
}

void CopyToClipboardUtility::CopyCodeToClipboard() {
    engine::Platform::CopyToClipboard(textField->GetText());
}

}
