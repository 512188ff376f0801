#include "quillory/club/controls/inputs/NumberInputController.h"

#include "engine/ui/Label.h"
#include "engine/ui/widgets/InputField.h"

namespace Quillory::Subscription::UI {

namespace {
const engine::Registered<NumberInputController> registered{"NumberInputController"};
}

void NumberInputController::Fields(engine::FieldVisitor& field) {
    Component::Fields(field);
    field("inputField", inputField);
    field("caret", caret);
    field("digitFields", digitFields);
    field("multiplier", multiplier);
}

void NumberInputController::OnEnable() {
    caretEnabled = caret->IsActive();
    SetCaretEnabled(false);
    Listen(inputField->OnChanged, &NumberInputController::OnValueChanged);
    SetText({});
}

void NumberInputController::SetText(const std::string& value) {
    for (std::size_t i = 0; i < digitFields.size(); ++i)
        digitFields[i]->SetText(i < value.size() ? value.substr(i, 1) : std::string());
}

void NumberInputController::OnUpdate() {
    const int place = inputField->CaretPosition();
    if (!inputField->IsEditing() || place < 0 || place >= static_cast<int>(digitFields.size()))
        return SetCaretEnabled(false);
    SetCaretEnabled(true);
    SetCaretPosition(digitFields[static_cast<std::size_t>(place)]->Object());
    BlinkCaret();
}

void NumberInputController::SetCaretEnabled(bool enabled) {
    if (std::exchange(caretEnabled, enabled) != enabled) caret->SetActive(enabled);
}

void NumberInputController::SetCaretPosition(engine::SceneObject& transform) {
    if (currentCaretPositionTransform == &transform) return;
    currentCaretPositionTransform = transform;
    caret->SetPosition(transform.Position());
}

void NumberInputController::BlinkCaret() {
    if (!caretEnabled) return;
    // One that is already on its way back is not turned again.
    if ((timer < -1 && multiplier < 0) || (timer > 1 && multiplier > 0)) multiplier = -multiplier;
    timer += multiplier * engine::Time::Delta();
    caret->SetActive(multiplier > 0);
}

}
