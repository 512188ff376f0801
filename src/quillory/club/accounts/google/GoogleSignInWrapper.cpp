#include "quillory/club/accounts/google/GoogleSignInWrapper.h"

#include "quillory/base/device/TimeUtils.h"
#include "quillory/base/logging/QuilLogger.h"
#include "quillory/club/accounts/Authentication.h"
#include "quillory/club/accounts/google/GoogleSignIn.h"
#include "quillory/club/accounts/SignInForm.h"
#include "quillory/club/config/AuthenticationConfig.h"

using enum Quillory::ClubDevice::Providers;

namespace Quillory {

namespace {
const engine::Registered<GoogleSignInWrapper> registered{"GoogleSignInWrapper"};
const Authentication::PhoneMaker offered{LOCAL_GOOGLE_PLAY, &GoogleSignInWrapper::Init,
                                         [] { GoogleSignInWrapper::SignIn(); },
                                         &GoogleSignInWrapper::SignOut};
}

Ref<GoogleSignInWrapper> GoogleSignInWrapper::instance;

void GoogleSignInWrapper::OnWake() {
    if (instance) return Object().Destroy();
    instance = this;
    Object().SetParent(nullptr);
    Object().SetPersistent();
}

void GoogleSignInWrapper::Init() {
    GoogleSignIn::Configure(AuthenticationConfig::Present().google_api_web_client_id);
    renew_access_token_timer = 0;
    is_renewing_access_token = false;
    initialized = true;
}

Task<std::string> GoogleSignInWrapper::RequestToken() {
    co_return (co_await Prove()).token;
}

Task<PhoneAccount::Proof> GoogleSignInWrapper::Prove() {
    if (!initialized) co_return PhoneAccount::Proof{};
    PhoneAccount::Proof user = co_await GoogleSignIn::SignIn();
    if (!user.error.empty()) QuilLogger::LogError("GoogleSignInWrapper::Login: " + user.error);
    if (!user.token.empty()) user.token = co_await RenewAccessTokenFirebaseAsync(user.token);
    co_return user;
}

Task<std::string> GoogleSignInWrapper::RenewAccessTokenFirebaseAsync(std::string code) {
    is_renewing_access_token = true;
    Request::Form form;
    form.emplace_back("code", code);
    form.emplace_back("project_id", AuthenticationConfig::Present().google_api_project_id);
    form.emplace_back("deviceId", co_await ClubDevice::IsKnown() ? ClubDevice::id : "");
    const Request::Reply reply =
        co_await Request::Post(AuthenticationConfig::Present().google_api_refresh_access_token_url, form);
    renew_access_token_timer = 0;
    is_renewing_access_token = false;
    co_return reply.success ? reply.text : std::string();
}

Task<> GoogleSignInWrapper::SignIn() {
    const PhoneAccount::Proof user = co_await Prove();
    if (user.token.empty()) {
        Authentication::SignedInFailedCallback(
            GOOGLE, "Error: GoogleSignInWrapper - failed to acquire access token.");
        co_return;
    }
    const Request::Form form =
        co_await SignInForm(user.token, AuthenticationConfig::Present().google_api_project_id);
    auto account =
        AccountIn(co_await Request::Post(AuthenticationConfig::Present().google_api_sign_in_url, form));
    if (account && account->status.find("OK") == std::string::npos) account.reset();
    EndSignIn(GOOGLE, "GoogleSignInWrapper", account, user.email);
}

void GoogleSignInWrapper::SignOut() {
    if (!initialized)
        return Authentication::SignedOutFailedCallback("Error: GoogleSignInWrapper - is not initialized.");
    renew_access_token_timer = 0;
    is_renewing_access_token = false;
    GoogleSignIn::SignOut();
    Authentication::SignedOutSuccessfullyCallback("GoogleSignInWrapper - signed out successfully.");
}

void GoogleSignInWrapper::OnUpdate() {
    if (ClubDevice::CurrentProvider() != GOOGLE) return;
    renew_access_token_timer += TimeUtils::capped_unscaled_delta_time();
    if (renew_access_token_timer <= AuthenticationConfig::renew_access_token_timeout) return;
    if (!is_renewing_access_token) RenewToken();
}

Task<> GoogleSignInWrapper::RenewToken() {
    is_renewing_access_token = true;
    while (is_generating_token) co_await NextFrame;
    is_generating_token = true;
    const PhoneAccount::Proof user = co_await GoogleSignIn::SignInSilently();
    if (!user.token.empty()) co_await RenewAccessTokenFirebaseAsync(user.token);
    is_generating_token = false;
}

}
