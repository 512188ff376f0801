#include "quillory/club/screens/signing_in/SignInVezarureView.h"

#include "engine/ui/widgets/InputField.h"
#include "quillory/club/accounts/Authentication.h"
#include "quillory/club/accounts/AWSCognitoWrapper.h"
#include "quillory/club/accounts/CognitoResponses.h"
#include "quillory/club/accounts/Credentials.h"
#include "quillory/club/screens/signing_in/CreateVezaRureAccountView.h"
#include "quillory/club/screens/signing_in/ForgottenPassword.h"
#include "quillory/club/screens/signing_in/RegistrationPopups.h"
#include "quillory/club/screens/signing_in/SignInWithThirdPartyButton.h"
#include "quillory/club/screens/WhileLoading.h"
#include "quillory/club/texts/ErrorMessage.h"
#include "quillory/club/texts/SubscriptionLocalizationManager.h"

namespace Quillory::Subscription::Views {

namespace {
const engine::Registered<SignInVezarureView> registered{
    engine::Registered<SignInVezarureView>("SignInVezarureView")
        .Calls("OnClickSignIn", &SignInVezarureView::OnClickSignIn)
        .Calls("OnClickSignInWithThirdParty", &SignInVezarureView::OnClickSignInWithThirdParty)
        .Calls("OnClickCreateAccount", &SignInVezarureView::OnClickCreateAccount)
        .Calls("OnClickForgotPassword", &SignInVezarureView::OnClickForgotPassword)};
}

void SignInVezarureView::Fields(engine::FieldVisitor& field) {
    SubscriptionView::Fields(field);
    field("emailInput", emailInput);
    field("passwordInputField", passwordInputField);
    field("errorMessage", errorMessage);
}

void SignInVezarureView::OnEnable() {
    SubscriptionView::OnEnable();
    Listen(Authentication::UserSignedInSuccessfully,
           [this](const std::string&, const UserData&) { Close(); });
    Listen(Authentication::UserSignedInFailed, &SignInVezarureView::SignInFailed);
}

void SignInVezarureView::OnClickSignIn() {
    usingThirdParty = false;
    email = emailInput->GetText();
    password = passwordInputField->GetText();
    errorMessage->Hide();
    std::string brokenRules;
    if (Credentials::IsEmailValid(email) && Credentials::IsPasswordValid(password, brokenRules)) {
        WhileLoading(AWSCognitoWrapper::Login(email, password));
    } else {
        errorMessage->ShowError(SubscriptionLocalizationManager::GetUIValue("incorrect_email_or_password"));
    }
}

void SignInVezarureView::OnClickSignInWithThirdParty() {
    usingThirdParty = true;
    errorMessage->Hide();
    UI::SignInWithThirdPartyButton::SignIn();
}

void SignInVezarureView::SignInFailed(const std::string& error) {
    if (!usingThirdParty && error == AmazonAWS::Cognito::ErrorCodes::UserNotConfirmedException) {
        // The popup itself tries again, and hears the same answer.
        if (!unconfirmed) unconfirmed = Popups::FailedRegistrationPopup::Open(email, password);
        return;
    }
    errorMessage->ShowError(SubscriptionLocalizationManager::GetUIValue(
        usingThirdParty ? "sign_in_third_party_failed" : "incorrect_email_or_password"));
}

void SignInVezarureView::OnClickCreateAccount() {
    CreateVezaRureAccountView::Open();
    Close();
}

void SignInVezarureView::OnClickForgotPassword() {
    Popups::ForgotPasswordPopup::Open();
}

}
