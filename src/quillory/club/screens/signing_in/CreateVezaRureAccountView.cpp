#include "quillory/club/screens/signing_in/CreateVezaRureAccountView.h"

#include "engine/ui/Graphic.h"
#include "engine/ui/widgets/InputField.h"
#include "engine/ui/widgets/Toggle.h"
#include "quillory/club/accounts/Authentication.h"
#include "quillory/club/accounts/AWSCognitoWrapper.h"
#include "quillory/club/accounts/CognitoManager.h"
#include "quillory/club/accounts/Credentials.h"
#include "quillory/club/screens/signing_in/RegistrationPopups.h"
#include "quillory/club/screens/signing_in/SignInVezarureView.h"
#include "quillory/club/screens/signing_in/SignInWithThirdPartyButton.h"
#include "quillory/club/screens/WhileLoading.h"
#include "quillory/club/texts/ErrorMessage.h"
#include "quillory/club/texts/SubscriptionLocalizationManager.h"

using AmazonAWS::Cognito::CognitoManager;
using AmazonAWS::Cognito::ErrorCodes;
using AmazonAWS::Cognito::Response;
using AmazonAWS::Cognito::SignUpResponse;
using engine::Tween;

namespace Quillory::Subscription::Views {

namespace {

const engine::Registered<CreateVezaRureAccountView> registered{
    engine::Registered<CreateVezaRureAccountView>("CreateVezaRureAccountView")
        .Calls("OnClickCreateAccountButton", &CreateVezaRureAccountView::OnClickCreateAccountButton)
        .Calls("OnClickLoginWithThirdPartyButton",
               &CreateVezaRureAccountView::OnClickLoginWithThirdPartyButton)
        .Calls("OnClickSignIn", &CreateVezaRureAccountView::OnClickSignIn)};

std::string Line(std::string_view key) {
    return SubscriptionLocalizationManager::GetUIValue(key) + "\n";
}

/// Succeeds also when the answer was lost and the password opens the account.
CognitoManager::Reply<SignUpResponse> MakeAccount(std::string email, std::string password, bool promotions,
                                                  bool newsletter) {
    auto reply = co_await CognitoManager::SignUp(email, password, promotions, newsletter);
    if (!reply.IsAnswered() && co_await AWSCognitoWrapper::Opens(email, password) == Ending::Done)
        reply = {.status = 200, .payload = {}, .error = {}};
    co_return reply;
}

std::string_view ReasonFor(const Response<SignUpResponse>& failure) {
    if (!failure.IsAnswered()) return "no_answer";
    const bool isTaken = failure.error == ErrorCodes::UsernameExistsException;
    return isTaken ? "email_already_exists" : "create_account_failed";
}

}

void CreateVezaRureAccountView::Fields(engine::FieldVisitor& field) {
    SubscriptionView::Fields(field);
    field("emailInput", emailInput);
    field("passwordInputField", passwordInputField);
    field("confirmPasswordInputField", confirmPasswordInputField);
    field("errorMessage", errorMessage);
    field("termsAndConditionsToggle", termsAndConditionsToggle);
    field("promotionsConsentToggle", promotionsConsentToggle);
    field("newsletterConsentToggle", newsletterConsentToggle);
}

void CreateVezaRureAccountView::OnEnable() {
    SubscriptionView::OnEnable();
    Listen(Authentication::UserSignedInSuccessfully,
           [this](const std::string&, const UserData&) { Close(); });
    Listen(Authentication::UserSignedInFailed, [this](const std::string&) {
        errorMessage->ShowError(SubscriptionLocalizationManager::GetUIValue("sign_in_third_party_failed"));
    });
    Listen(termsAndConditionsToggle->OnChanged, &CreateVezaRureAccountView::ShowTerms);
}

std::string CreateVezaRureAccountView::FindErrors() const {
    std::string errors;
    std::string brokenRules;
    const std::string& password = passwordInputField->GetText();
    if (!Credentials::IsEmailValid(emailInput->GetText())) errors += Line("email_is_not_valid");
    if (password != confirmPasswordInputField->GetText()) {
        errors += Line("passwords_do_not_match");
    } else if (!Credentials::IsPasswordValid(password, brokenRules)) {
        errors += Line("password_is_not_valid");
    }
    return errors;
}

void CreateVezaRureAccountView::OnClickCreateAccountButton() {
    errorMessage->Hide();
    std::string errors = FindErrors();
    if (!termsAndConditionsToggle->IsOn()) {
        Run(ShakeTerms());
        if (errors.empty()) errors = Line("terms_and_conditions_not_accepted");
    }
    if (!errors.empty()) return errorMessage->ShowError(errors);
    SignUp(emailInput->GetText(), passwordInputField->GetText());
}

Task<> CreateVezaRureAccountView::SignUp(std::string email, std::string password) {
    const Ref<CreateVezaRureAccountView> self = this;
    const auto reply = co_await WhileLoading(
        MakeAccount(email, password, promotionsConsentToggle->IsOn(), newsletterConsentToggle->IsOn()));
    if (!self) co_return;
    if (reply.Successfull()) {
        Popups::SuccessfulRegistrationPopup::Open(email, password);
    } else {
        errorMessage->ShowError(SubscriptionLocalizationManager::GetUIValue(ReasonFor(reply)));
    }
}

void CreateVezaRureAccountView::ShowTerms(bool areAccepted) {
    constexpr engine::Color BLACK{0, 0, 0, 1};
    constexpr engine::Color RED{1, 0, 0, 1};
    termsAndConditionsToggle->target->SetColor(areAccepted ? BLACK : RED);
}

Routine CreateVezaRureAccountView::ShakeTerms() {
    ShowTerms(false);
    engine::SceneObject& graphic = termsAndConditionsToggle->target->Object();
    co_await (shaking = Tween::Scale(graphic, engine::vec3(1.2f), ANIM_TIME));
    shaking = Tween::Scale(termsAndConditionsToggle->target->Object(), engine::vec3(1), ANIM_TIME);
}

void CreateVezaRureAccountView::OnClickLoginWithThirdPartyButton() {
    errorMessage->Hide();
    UI::SignInWithThirdPartyButton::SignIn();
}

void CreateVezaRureAccountView::OnClickSignIn() {
    SignInVezarureView::Open();
    Close();
}

}
