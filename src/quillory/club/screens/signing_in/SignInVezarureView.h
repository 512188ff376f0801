#pragma once
#include <string>

#include "quillory/club/panel/SubscriptionView.h"

namespace engine {
class InputField;
}

namespace Quillory::Subscription::UI {
class ErrorMessage;
}
namespace Quillory::Subscription::Popups {
class FailedRegistrationPopup;
}

namespace Quillory::Subscription::Views {

/// Signs a parent in, with an e-mail address and a password or with the account of the phone's maker. It goes
/// when somebody has signed in, from wherever.
class SignInVezarureView : public SubscriptionView {
public:
    static SignInVezarureView& Open() { return OpenView<SignInVezarureView>("SignInVezarureView"); }

    void OnClickSignIn();
    void OnClickSignInWithThirdParty();
    void OnClickCreateAccount();
    void OnClickForgotPassword();

    void Fields(engine::FieldVisitor& field) override;

protected:
    void OnEnable() override;

private:
    void SignInFailed(const std::string& error);

    /// The latest sign-in from such a view was with the account of the phone's maker.
    static inline bool usingThirdParty = false;

    Ref<engine::InputField> emailInput;
    Ref<engine::InputField> passwordInputField;
    Ref<UI::ErrorMessage> errorMessage;
    // As they were sent.
    std::string email;
    std::string password;
    Ref<Popups::FailedRegistrationPopup> unconfirmed;
};

}
