#include "quillory/club/screens/account/DeleteAccountPopup.h"

#include "engine/objects/routines/Answer.h"
#include "engine/ui/widgets/InputField.h"
#include "quillory/base/logging/QuilLogger.h"
#include "quillory/club/accounts/amazon/LoginWithAmazonWrapper.h"
#include "quillory/club/accounts/apple/SignInWithAppleWrapper.h"
#include "quillory/club/accounts/Authentication.h"
#include "quillory/club/accounts/AuthenticationData.h"
#include "quillory/club/accounts/AWSCognitoWrapper.h"
#include "quillory/club/accounts/CognitoResponses.h"
#include "quillory/club/accounts/EmailConsents.h"
#include "quillory/club/accounts/google/GoogleSignInWrapper.h"
#include "quillory/club/accounts/server/DatabaseConnector.h"
#include "quillory/club/controls/buttons/Conditions.h"
#include "quillory/club/gate/SubscriptionParentalGatePopup.h"
#include "quillory/club/popups/WarningHeaderPopup.h"
#include "quillory/club/screens/WhileLoading.h"
#include "quillory/club/texts/ErrorMessage.h"
#include "quillory/club/texts/SubscriptionLocalizationManager.h"

namespace Quillory::Subscription::Popups {

namespace {

const engine::Registered<DeleteAccountPopup> registered{
    engine::Registered<DeleteAccountPopup>("DeleteAccountPopup")
        .Calls("OnClickDelete", &DeleteAccountPopup::OnClickDelete)
        .Calls("OnClickCancel", &DeleteAccountPopup::OnClickCancel)};
const engine::Registered<DeleteAccountPasswordPopup> registeredPassword{
    engine::Registered<DeleteAccountPasswordPopup>("DeleteAccountPasswordPopup")
        .Calls("OnClickedActivate", &DeleteAccountPasswordPopup::OnClickedActivate)};

/// How an account is deleted that was signed in with the account of a phone's maker.
struct Deletion {
    Task<std::string> (*requestToken)();
    Task<bool> (*deleteAccount)(std::string token);
};

/// Done once the server answers that it no longer lets the account in.
Task<Ending> HasGone() {
    const auto account = co_await DatabaseConnector::SignInSilently();
    if (!account) co_return Ending::Unknown;
    co_return account->canLogin == false ? Ending::Done : Ending::Undone;
}

Task<Ending> Delete(std::string token, Task<bool> (*deleteAccount)(std::string token)) {
    return DoOrAsk([=] { return deleteAccount(token); }, &HasGone);
}

/// A token that comes when the parent has been told of a failure deletes nothing any more.
Task<Ending> Delete(Deletion deletion) {
    const std::string token = co_await deletion.requestToken();
    if (token.empty() || LoadingPopup::HasGivenUp()) co_return Ending::Undone;
    co_return co_await Delete(token, deletion.deleteAccount);
}

/// Nothing once the popup is closed.
Task<std::string> TokenForPassword() {
    engine::Answer<const std::string&> token;
    DeleteAccountPasswordPopup::Open(token);
    co_return (co_await token).value_or("");
}

std::optional<Deletion> DeletionOnThisPhone() {
    if (UI::IsAndroidCondition::GetValue())
        return Deletion{&GoogleSignInWrapper::RequestToken, &DatabaseConnector::DeleteGoogleAccount};
    if (UI::IsIOSCondition::GetValue())
        return Deletion{&SignInWithAppleWrapper::RequestToken, &DatabaseConnector::DeleteAppleAccount};
    if (UI::IsAmazonCondition::GetValue())
        return Deletion{&LoginWithAmazonWrapper::RequestToken, &DatabaseConnector::DeleteAmazonAccount};
    return {};
}

const char* TextFor(Ending ending) {
    switch (ending) {
        case Ending::Done:
            return "delete_account_success";
        case Ending::Undone:
            return "delete_account_failed";
        case Ending::Unknown:
            break;
    }
    return "no_answer";
}

void End(Ending ending) {
    if (ending == Ending::Done) {
        EmailConsents::Forget();
        Authentication::SignOut(false);
    }
    WarningHeaderPopup::Open(SubscriptionLocalizationManager::GetUIValue(TextFor(ending)));
}

Task<> DeleteAccount() {
    engine::Answer<bool> decision;
    SubscriptionParentalGatePopup::Open(decision);
    const std::optional<bool> hasPassed = co_await decision;
    if (!hasPassed.value_or(false)) co_return;

    if (AuthenticationData::signed_in_using_email) {
        const std::string token = co_await TokenForPassword();
        // A parent who closes the popup has only changed his mind.
        if (!token.empty())
            End(co_await WhileLoading(Delete(token, &DatabaseConnector::DeleteEmailPassAccount)));
    } else if (const auto deletion = DeletionOnThisPhone()) {
        End(co_await WhileLoading(Delete(*deletion)));
    } else {
        QuilLogger::LogWarning("Platform not supported for account deletion. Aborting...");
    }
}

}

void DeleteAccountPopup::OnClickDelete() {
    Close();
    DeleteAccount();
}

void DeleteAccountPasswordPopup::Open(const Callback<const std::string&>& onTokenReceived) {
    OpenPopup<DeleteAccountPasswordPopup>("DeleteAccountPasswordPopup").callback = onTokenReceived;
}

void DeleteAccountPasswordPopup::Fields(engine::FieldVisitor& field) {
    SubscriptionPopup::Fields(field);
    field("errorMessage", errorMessage);
    field("passwordInput", passwordInput);
}

void DeleteAccountPasswordPopup::OnClickedActivate() {
    errorMessage->Hide();
    Activating();
}

Task<> DeleteAccountPasswordPopup::Activating() {
    const Ref<DeleteAccountPasswordPopup> self = this;
    LoadingPopup::Open();
    const auto proof =
        co_await AWSCognitoWrapper::RequestToken(AuthenticationData::display_email, passwordInput->GetText());
    const bool isOpen = self && !IsClosing();
    if (isOpen && !proof.token.empty()) {
        Close();
        // The parent goes on waiting, for what the token was wanted for.
        callback(proof.token);
        co_return;
    }
    LoadingPopup::Disable();
    if (!proof.token.empty()) co_return;
    QuilLogger::Log("Error While getting token: " + proof.error);
    if (!isOpen) co_return;
    if (proof.error == AmazonAWS::Cognito::ErrorCodes::UserNotFoundException) {
        // An earlier deletion was done, and its answer lost.
        Close();
        End(Ending::Done);
    } else {
        errorMessage->ShowError(SubscriptionLocalizationManager::GetUIValue("could_not_authenticate"));
    }
}

}
