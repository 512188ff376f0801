#include "quillory/club/accounts/apple/SignInWithAppleWrapper.h"

#include "engine/settings/Settings.h"
#include "quillory/base/saved_data/SavedData.h"
#include "quillory/club/accounts/Authentication.h"
#include "quillory/club/accounts/phone/PhoneAccount.h"
#include "quillory/club/accounts/SignInForm.h"
#include "quillory/club/server/AuthenticationConfig.h"

using enum Quillory::Authentication::Providers;

namespace Quillory {

namespace {
constexpr const char* PROVIDER = "Apple";
constexpr const char* FAILED = "Error: SignInWithAppleWrapper - failed to sign in.";
}

Task<> SignInWithAppleWrapper::SignIn() {
    const PhoneAccount::Proof user = co_await PhoneAccount::Prove(PROVIDER);
    SavedData::SetString(APPLE_UUID_KEY, user.token.empty() ? "" : engine::Settings::Text("phone_account"));
    if (user.token.empty()) {
        Authentication::SignedInFailedCallback(APPLE, FAILED);
        co_return;
    }
    const Request::Form form = co_await SignInForm(user.token, {});
    const auto data =
        AccountIn(co_await Request::Post(AuthenticationConfig::Present().apple_sign_in_url, form));
    if (data) {
        Authentication::SignedInSuccessfullyCallback("SignInWithAppleWrapper - signed in successfully.",
                                                     *data, {});
    } else {
        Authentication::SignedInFailedCallback(APPLE, FAILED);
    }
}

void SignInWithAppleWrapper::SignOut() {
    SavedData::SetString(APPLE_UUID_KEY, "");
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
