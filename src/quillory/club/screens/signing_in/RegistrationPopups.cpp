#include "quillory/club/screens/signing_in/RegistrationPopups.h"

#include "quillory/club/accounts/AWSCognitoWrapper.h"
#include "quillory/club/accounts/CognitoManager.h"
#include "quillory/club/screens/WhileLoading.h"

namespace Quillory::Subscription::Popups {

namespace {

template <class Popup>
engine::Registered<Popup> Named(const char* name) {
    return engine::Registered<Popup>(name)
        .Calls("OnClickContinue", &Popup::OnClickContinue)
        .Calls("OnClickResendCode", &Popup::OnClickResendCode);
}
const auto registeredSuccess = Named<SuccessfulRegistrationPopup>("SuccessfulRegistrationPopup");
const auto registeredFailure = Named<FailedRegistrationPopup>("FailedRegistrationPopup");

}

void RegistrationPopup::SetEmailPassword(std::string newEmail, std::string newPassword) {
    email = std::move(newEmail);
    password = std::move(newPassword);
}

Task<> RegistrationPopup::Continuing() {
    const Ref<RegistrationPopup> self = this;
    const bool isSignedIn = co_await WhileLoading(AWSCognitoWrapper::Login(email, password));
    if (self) SignedIn(isSignedIn);
}

void RegistrationPopup::OnClickResendCode() {
    WhileLoading(AmazonAWS::Cognito::CognitoManager::ResendConfirmationCode(email));
}

SuccessfulRegistrationPopup& SuccessfulRegistrationPopup::Open(std::string email, std::string password) {
    auto& popup = OpenPopup<SuccessfulRegistrationPopup>("SuccessfulRegistrationPopup");
    popup.SetEmailPassword(std::move(email), std::move(password));
    return popup;
}

void SuccessfulRegistrationPopup::SignedIn(bool isSignedIn) {
    if (!isSignedIn) FailedRegistrationPopup::Open(email, password);
    Close();
}

FailedRegistrationPopup& FailedRegistrationPopup::Open(std::string email, std::string password) {
    auto& popup = OpenPopup<FailedRegistrationPopup>("FailedRegistrationPopup");
    popup.SetEmailPassword(std::move(email), std::move(password));
    return popup;
}

void FailedRegistrationPopup::SignedIn(bool isSignedIn) {
    if (isSignedIn) Close();
}

}
