#include "quillory/base/devtools/console/ConfirmationDialogPopup.h"

#include "engine/ui/Label.h"

namespace Quillory {

namespace {
const engine::Registered<ConfirmationDialogPopup> registered{
    engine::Registered<ConfirmationDialogPopup>("ConfirmationDialogPopup")
        .Calls("Cancel", &ConfirmationDialogPopup::Cancel)
        .Calls("Confirm", &ConfirmationDialogPopup::Confirm)};
}

void ConfirmationDialogPopup::Fields(engine::FieldVisitor& field) {
    Component::Fields(field);
    field("label", label);
    field("cancel_label", cancel_label);
    field("confirm_label", confirm_label);
}

void ConfirmationDialogPopup::Present(const std::string& text, const std::string& cancel_text,
                                      const std::string& confirm_text, Action cancel, Action confirm) {
    label->SetText(text);
    cancel_label->SetText(cancel_text);
    confirm_label->SetText(confirm_text);
    on_cancel = std::move(cancel);
    on_confirm = std::move(confirm);
    Object().SetActive(true);
}

void ConfirmationDialogPopup::Cancel() {
    Object().SetActive(false);
    std::exchange(on_cancel, {})();
}

void ConfirmationDialogPopup::Confirm() {
    Object().SetActive(false);
    std::exchange(on_confirm, {})();
}

}
