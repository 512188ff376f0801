#pragma once
#include "quillory/base/snapshots/GameSnapshot.h"
#include "quillory/Quillory.h"

namespace engine {
class Button;
class InputField;
class Label;
}

namespace Quillory {

/// Asks for name and password for the snapshot server. It keeps neither.
class LoginForm : public engine::Component {
public:
    using Message = SavedDataManager::Message;

    Event<> LoggedInEvent;

    void Show() { Object().SetActive(true); }
    void SetInfoText(const std::string& text, Message::Type type);

    void Fields(engine::FieldVisitor& field) override;

protected:
    void OnEnable() override;
    void OnDisable() override { Reset(); }

private:
    Routine OnSubmitForm();
    void Reset();
    void ResetInputFields();

    Ref<engine::InputField> username_input;
    Ref<engine::InputField> password_input;
    Ref<engine::Button> login_button;
    Ref<engine::Label> info_message;
};

}
