#include "quillory/base/devtools/tabs/saved_data/LoginForm.h"

#include "engine/ui/Label.h"
#include "engine/ui/widgets/Button.h"
#include "engine/ui/widgets/InputField.h"
#include "quillory/base/device/TimeUtils.h"
#include "quillory/base/logging/QuilLogger.h"
#include "quillory/base/snapshots/GameSnapshotController.h"

namespace Quillory {

namespace {

const engine::Registered<LoginForm> registered{"LoginForm"};

using SavedDataManager::GameSnapshotController;

bool IsBlank(const std::string& text) {
    return text.find_first_not_of(" \t\r\n") == text.npos;
}

}

void LoginForm::Fields(engine::FieldVisitor& field) {
    Component::Fields(field);
    field("username_input", username_input);
    field("password_input", password_input);
    field("login_button", login_button);
    field("info_message", info_message);
}

void LoginForm::OnEnable() {
    Reset();
    Listen(login_button->OnClick, [this] { Run(OnSubmitForm()); });
    Listen(GameSnapshotController::NotAuthenticatedActionEvent,
           [this](const Message& message) { SetInfoText(message.text, message.type); });
}

void LoginForm::SetInfoText(const std::string& text, Message::Type type) {
    info_message->SetText(text);
    info_message->SetColor(Message{text, type}.GetTextColor());
}

void LoginForm::Reset() {
    ResetInputFields();
    SetInfoText("", Message::Type::Info);
}

void LoginForm::ResetInputFields() {
    username_input->SetText("");
    password_input->SetText("");
}

Routine LoginForm::OnSubmitForm() {
    const std::string username = username_input->GetText();
    const std::string password = password_input->GetText();
    SetInfoText("Authenticating...", Message::Type::Info);
    if (IsBlank(username) || IsBlank(password)) {
        SetInfoText("Username/password cannot be empty.", Message::Type::Error);
        co_return;
    }
    const auto response = co_await GameSnapshotController::Authenticate(username, password);
    if (!response) {
        SetInfoText("Failed communicating with server.", Message::Type::Error);
    } else if (response->status == "success") {
        SetInfoText("Authenticated successfully.", Message::Type::Success);
        LoggedInEvent();
        co_await TimeUtils::WaitRealSeconds(0.5);
        Object().SetActive(false);
    } else if (response->status == "failed") {
        SetInfoText("Authentication failed.", Message::Type::Error);
        ResetInputFields();
    } else {
        SetInfoText("Unhandled response from server.", Message::Type::Error);
        QuilLogger::LogWarning("Unhandled login response with status: " + response->status);
    }
}

}
