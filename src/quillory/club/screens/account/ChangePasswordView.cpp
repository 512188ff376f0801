#include "quillory/club/screens/account/ChangePasswordView.h"

#include "engine/ui/Canvas.h"
#include "engine/ui/widgets/InputField.h"
#include "quillory/base/logging/QuilLogger.h"
#include "quillory/club/accounts/AuthenticationData.h"
#include "quillory/club/accounts/AWSCognitoWrapper.h"
#include "quillory/club/accounts/CognitoManager.h"
#include "quillory/club/accounts/Credentials.h"
#include "quillory/club/popups/CanvasOrder.h"
#include "quillory/club/screens/WhileLoading.h"
#include "quillory/club/texts/ErrorMessage.h"
#include "quillory/club/texts/SubscriptionLocalizationManager.h"

using AmazonAWS::Cognito::CognitoManager;

namespace Quillory::Subscription {

namespace {

const engine::Registered<Views::ChangePasswordView> registeredView{
    engine::Registered<Views::ChangePasswordView>("ChangePasswordView")
        .Calls("OnClickChangePassword", &Views::ChangePasswordView::OnClickChangePassword)};
const engine::Registered<Popups::ChangesSavedPopup> registeredPopup{"ChangesSavedPopup"};

Task<bool> Send(std::string token, std::string current, std::string next) {
    co_return (co_await CognitoManager::ChangePassword(token, current, next)).Successfull();
}

/// Undone when the present password is wrong or the change was refused.
Task<Ending> ChangePassword(std::string current, std::string next) {
    const std::string email = AuthenticationData::display_email;
    const auto proof = co_await AWSCognitoWrapper::RequestToken(email, current);
    const auto ask = [=] { return AWSCognitoWrapper::Opens(email, next); };
    if (!proof.token.empty())
        co_return co_await DoOrAsk([=] { return Send(proof.token, current, next); }, ask);
    QuilLogger::Log("Error While getting token: " + proof.error);
    if (proof.error != AmazonAWS::Cognito::ErrorCodes::NotAuthorizedException) co_return Ending::Unknown;
    // After a lost answer, parents try again with a password that may no longer count.
    co_return co_await ask();
}

}

namespace Views {

void ChangePasswordView::Fields(engine::FieldVisitor& field) {
    SubscriptionView::Fields(field);
    field("currentPasswordInput", currentPasswordInput);
    field("newPasswordInput", newPasswordInput);
    field("confirmNewPasswordInput", confirmNewPasswordInput);
    field("errorMessage", errorMessage);
}

void ChangePasswordView::OnEnable() {
    SubscriptionView::OnEnable();
    rootCanvas->SetOrder(CanvasOrder::VIEWS + 1);
}

void ChangePasswordView::OnClickChangePassword() {
    errorMessage->Hide();
    const std::string& next = newPasswordInput->GetText();
    if (next != confirmNewPasswordInput->GetText())
        return errorMessage->ShowError(SubscriptionLocalizationManager::GetUIValue("passwords_do_not_match"));
    std::string brokenRules;
    if (!Credentials::IsPasswordValid(next, brokenRules)) return errorMessage->ShowError(brokenRules);
    Changing(currentPasswordInput->GetText(), next);
}

Task<> ChangePasswordView::Changing(std::string current, std::string next) {
    const Ref<ChangePasswordView> self = this;
    const Ending ending = co_await WhileLoading(ChangePassword(current, next));
    if (!self) co_return;
    if (ending == Ending::Done) {
        Popups::ChangesSavedPopup::Open();
        Close();
    } else {
        errorMessage->ShowError(SubscriptionLocalizationManager::GetUIValue(
            ending == Ending::Undone ? "password_change_failed" : "no_answer"));
    }
}

}

}
