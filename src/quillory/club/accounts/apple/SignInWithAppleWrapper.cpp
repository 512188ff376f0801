#include "quillory/club/accounts/apple/SignInWithAppleWrapper.h"

#include "engine/settings/Settings.h"
#include "quillory/base/saved_data/Saved.h"
#include "quillory/club/accounts/Authentication.h"
#include "quillory/club/accounts/phone/PhoneAccount.h"
#include "quillory/club/accounts/SignInForm.h"
#include "quillory/club/config/AuthenticationConfig.h"

using enum Quillory::ClubDevice::Providers;

namespace Quillory {

namespace {
constexpr const char* PROVIDER = "Apple";
constexpr const char* WAY = "SignInWithAppleWrapper";
const Authentication::PhoneMaker offered{LOCAL_APPLE, [] {}, [] { SignInWithAppleWrapper::SignIn(); },
                                         &SignInWithAppleWrapper::SignOut};
Saved<std::string> savedUser{SignInWithAppleWrapper::APPLE_UUID_KEY};
}

Task<> SignInWithAppleWrapper::SignIn() {
    const PhoneAccount::Proof user = co_await PhoneAccount::Prove(PROVIDER);
    savedUser = user.token.empty() ? "" : engine::Settings::Text("phone_account");
    if (user.token.empty()) {
        EndSignIn(APPLE, WAY, {}, {});
        co_return;
    }
    const Request::Form form = co_await SignInForm(user.token, {});
    const Request::Reply reply =
        co_await Request::Post(AuthenticationConfig::Present().apple_sign_in_url, form);
    EndSignIn(APPLE, WAY, AccountIn(reply), user.email);
}

void SignInWithAppleWrapper::SignOut() {
    savedUser = "";
    Authentication::SignedOutSuccessfullyCallback("SignInWithAppleWrapper - signed out successfully.");
}

Task<std::string> SignInWithAppleWrapper::RequestToken() {
    if (login_in_progress) co_return std::string();
    login_in_progress = true;
    const PhoneAccount::Proof user = co_await PhoneAccount::Prove(PROVIDER);
    login_in_progress = false;
    co_return user.token;
}

}
