#include "quillory/base/devtools/tabs/saved_data/CreateSnapshotPopup.h"

#include "engine/ui/widgets/Button.h"
#include "engine/ui/widgets/InputField.h"

namespace Quillory {

namespace {

const engine::Registered<CreateSnapshotPopup> registered{"CreateSnapshotPopup"};

constexpr std::string_view invalid_chars{"/\\\0", 3};

}

void CreateSnapshotPopup::Fields(engine::FieldVisitor& field) {
    Component::Fields(field);
    field("cancel_button", cancel_button);
    field("confirm_button", confirm_button);
    field("input_field", input_field);
}

void CreateSnapshotPopup::OnEnable() {
    Listen(cancel_button->OnClick, &CreateSnapshotPopup::OnCanceled);
    Listen(confirm_button->OnClick, &CreateSnapshotPopup::OnConfirmed);
    Listen(input_field->OnChanged, &CreateSnapshotPopup::OnInputChanged);
    OnInputChanged(input_field->GetText());
}

bool CreateSnapshotPopup::ValidateInput(std::string_view text) {
    constexpr std::string_view blanks = " \t\r\n";
    const auto first = text.find_first_not_of(blanks);
    if (first == text.npos || text.find_first_of(invalid_chars) != text.npos) return false;
    const std::string_view name = text.substr(first, text.find_last_not_of(blanks) + 1 - first);
    return name != "." && name != "..";
}

void CreateSnapshotPopup::OnInputChanged(const std::string& text) {
    confirm_button->SetInteractable(ValidateInput(text));
}

void CreateSnapshotPopup::OnConfirmed() {
    const std::string name = input_field->GetText();
    Object().SetActive(false);
    ConfirmedEvent(name);
}

void CreateSnapshotPopup::OnCanceled() {
    Object().SetActive(false);
    CanceledEvent();
}

}
