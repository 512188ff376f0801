#pragma once
#include <string>

#include "quillory/club/panel/SubscriptionView.h"

namespace engine {
class InputField;
class Toggle;
}

namespace Quillory::Subscription::UI {
class ErrorMessage;
}

namespace Quillory::Subscription::Views {

/// Makes a club account of an e-mail address and a password.
class CreateVezaRureAccountView : public SubscriptionView {
public:
    static CreateVezaRureAccountView& Open() {
        return OpenView<CreateVezaRureAccountView>("CreateVezaRureAccountView");
    }

    void OnClickCreateAccountButton();
    void OnClickLoginWithThirdPartyButton();
    void OnClickSignIn();

    void Fields(engine::FieldVisitor& field) override;

protected:
    void OnEnable() override;

private:
    static constexpr float ANIM_TIME = 0.1f;

    /// Everything that is wrong with the inputs, a line each.
    std::string FindErrors() const;
    Task<> SignUp(std::string email, std::string password);
    void ShowTerms(bool areAccepted);
    Routine ShakeTerms();

    Ref<engine::InputField> emailInput;
    Ref<engine::InputField> passwordInputField;
    Ref<engine::InputField> confirmPasswordInputField;
    Ref<UI::ErrorMessage> errorMessage;
    Ref<engine::Toggle> termsAndConditionsToggle;
    Ref<engine::Toggle> promotionsConsentToggle;
    Ref<engine::Toggle> newsletterConsentToggle;
    engine::TweenSlot shaking;
};

}
