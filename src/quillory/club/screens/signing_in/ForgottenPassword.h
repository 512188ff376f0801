#pragma once
#include <string>

#include "quillory/club/popups/SubscriptionPopup.h"

namespace engine {
class InputField;
class Label;
}

namespace Quillory::Subscription::UI {
class ErrorMessage;
}

namespace Quillory::Subscription::Popups {

/// Lets the club send a code with which a parent can choose a new password.
class ForgotPasswordPopup : public SubscriptionPopup {
public:
    static ForgotPasswordPopup& Open() { return OpenPopup<ForgotPasswordPopup>("ForgotPasswordPopup"); }

    void OnClickSubmit() { Submitting(); }

    void Fields(engine::FieldVisitor& field) override;

private:
    Task<> Submitting();

    Ref<engine::InputField> emailAdress;
    Ref<UI::ErrorMessage> errorMessage;
};

/// Takes the code and the new password.
class ResetPasswordPopup : public SubscriptionPopup {
public:
    static ResetPasswordPopup& Open(std::string email);

    const std::string& Email() const { return email; }
    void SetEmail(std::string newEmail);
    void OnClickResetPassword();

    void Fields(engine::FieldVisitor& field) override;

private:
    Task<> Resetting(std::string password, std::string code);

    Ref<engine::InputField> codeInput;
    Ref<engine::InputField> newPasswordInput;
    Ref<engine::InputField> newPasswordConfirmInput;
    Ref<engine::Label> descriptionText;
    Ref<UI::ErrorMessage> errorMessage;
    std::string email;
};

}
