#pragma once
#include "quillory/Quillory.h"

namespace engine {
class Label;
}

namespace Quillory {

/// Asks a developer to confirm something.
class ConfirmationDialogPopup : public engine::Component {
public:
    /// What was asked before is forgotten.
    void Present(const std::string& label, const std::string& cancel_label, const std::string& confirm_label,
                 Action on_cancel, Action on_confirm);

    // --- buttons
    void Cancel();
    void Confirm();

    void Fields(engine::FieldVisitor& field) override;

private:
    Ref<engine::Label> label;
    Ref<engine::Label> cancel_label;
    Ref<engine::Label> confirm_label;
    Action on_cancel;
    Action on_confirm;
};

}
