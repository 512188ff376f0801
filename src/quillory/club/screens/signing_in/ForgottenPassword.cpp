#include "quillory/club/screens/signing_in/ForgottenPassword.h"

#include "engine/text/Placeholders.h"
#include "engine/ui/Label.h"
#include "engine/ui/widgets/InputField.h"
#include "quillory/base/logging/QuilLogger.h"
#include "quillory/club/accounts/AWSCognitoWrapper.h"
#include "quillory/club/accounts/CognitoManager.h"
#include "quillory/club/accounts/Credentials.h"
#include "quillory/club/screens/WhileLoading.h"
#include "quillory/club/texts/ErrorMessage.h"
#include "quillory/club/texts/SubscriptionLocalizationManager.h"

using AmazonAWS::Cognito::CognitoManager;

namespace Quillory::Subscription::Popups {

namespace {
const engine::Registered<ForgotPasswordPopup> registeredForgotten{
    engine::Registered<ForgotPasswordPopup>("ForgotPasswordPopup")
        .Calls("OnClickSubmit", &ForgotPasswordPopup::OnClickSubmit)};
const engine::Registered<ResetPasswordPopup> registeredReset{
    engine::Registered<ResetPasswordPopup>("ResetPasswordPopup")
        .Calls("OnClickResetPassword", &ResetPasswordPopup::OnClickResetPassword)};

/// The code works only once, also when the answer to it was lost. Then the new password tells.
Task<Ending> Reset(std::string email, std::string password, std::string code) {
    const auto reply = co_await CognitoManager::ConfirmForgotPassword(email, password, code);
    if (reply.Successfull()) co_return Ending::Done;
    QuilLogger::LogError(reply.error);
    co_return co_await AWSCognitoWrapper::Opens(email, password);
}

}

void ForgotPasswordPopup::Fields(engine::FieldVisitor& field) {
    SubscriptionPopup::Fields(field);
    field("emailAdress", emailAdress);
    field("errorMessage", errorMessage);
}

Task<> ForgotPasswordPopup::Submitting() {
    const Ref<ForgotPasswordPopup> self = this;
    const std::string email = emailAdress->GetText();
    const auto reply = co_await WhileLoading(CognitoManager::ForgotPassword(email));
    if (!reply.Successfull()) QuilLogger::Log("Request failed with exception: " + reply.error);
    if (!self) co_return;
    if (reply.Successfull()) {
        ResetPasswordPopup::Open(email);
        Close();
    } else {
        errorMessage->ShowError(reply.IsAnswered()
                                    ? "Something went wrong, please try again"
                                    : SubscriptionLocalizationManager::GetUIValue("no_answer"));
    }
}

ResetPasswordPopup& ResetPasswordPopup::Open(std::string email) {
    auto& popup = OpenPopup<ResetPasswordPopup>("ResetPasswordPopup");
    popup.SetEmail(std::move(email));
    return popup;
}

void ResetPasswordPopup::Fields(engine::FieldVisitor& field) {
    SubscriptionPopup::Fields(field);
    field("codeInput", codeInput);
    field("newPasswordInput", newPasswordInput);
    field("newPasswordConfirmInput", newPasswordConfirmInput);
    field("descriptionText", descriptionText);
    field("errorMessage", errorMessage);
}

void ResetPasswordPopup::SetEmail(std::string newEmail) {
    email = std::move(newEmail);
    descriptionText->SetText(engine::ReplaceAll(
        SubscriptionLocalizationManager::GetUIValue("reset_password_popup_description"), "{email}", email));
}

void ResetPasswordPopup::OnClickResetPassword() {
    const std::string& password = newPasswordInput->GetText();
    const auto fail = [&](std::string_view key) {
        errorMessage->ShowError(SubscriptionLocalizationManager::GetUIValue(key));
    };
    errorMessage->Hide();
    std::string brokenRules;
    if (password != newPasswordConfirmInput->GetText()) return fail("passwords_do_not_match");
    if (!Credentials::IsPasswordValid(password, brokenRules)) return fail("password_is_not_valid");
    Resetting(password, codeInput->GetText());
}

Task<> ResetPasswordPopup::Resetting(std::string password, std::string code) {
    const Ref<ResetPasswordPopup> self = this;
    const Ending ending = co_await WhileLoading(Reset(email, password, code));
    if (!self) co_return;
    if (ending == Ending::Done) Close();
    if (ending == Ending::Unknown)
        errorMessage->ShowError(SubscriptionLocalizationManager::GetUIValue("no_answer"));
}

}
