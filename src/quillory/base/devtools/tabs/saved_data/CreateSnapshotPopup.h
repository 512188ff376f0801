#pragma once
#include "quillory/Quillory.h"

namespace engine {
class Button;
class InputField;
}

namespace Quillory {

/// Asks for the name of a new snapshot. Only one that can name a folder can be confirmed.
class CreateSnapshotPopup : public engine::Component {
public:
    /// With the text as it was typed.
    Event<const std::string&> ConfirmedEvent;
    Event<> CanceledEvent;

    void Show() { Object().SetActive(true); }
    static bool ValidateInput(std::string_view text);

    void Fields(engine::FieldVisitor& field) override;

protected:
    void OnEnable() override;

private:
    void OnConfirmed();
    void OnCanceled();
    void OnInputChanged(const std::string& text);

    Ref<engine::Button> cancel_button;
    Ref<engine::Button> confirm_button;
    Ref<engine::InputField> input_field;
};

}
