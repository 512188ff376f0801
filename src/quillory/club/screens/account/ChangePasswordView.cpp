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

/// False when the present password is wrong or the change was refused.
Task<bool> ChangePassword(std::string current, std::string next) {
    const auto proof = co_await AWSCognitoWrapper::RequestToken(AuthenticationData::display_email, current);
    if (proof.token.empty()) {
        QuilLogger::Log("Error While getting token: " + proof.error);
        co_return false;
    }
    co_return (co_await CognitoManager::ChangePassword(proof.token, current, next)).Successfull();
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
    const bool hasChanged = co_await WhileLoading(ChangePassword(current, next));
    if (!self) co_return;
    if (hasChanged) {
        Popups::ChangesSavedPopup::Open();
        Close();
    } else {
        errorMessage->ShowError(SubscriptionLocalizationManager::GetUIValue("password_change_failed"));
    }
}

}

}
