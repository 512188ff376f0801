#include "quillory/club/accounts/google/GoogleSignInWrapper.h"

#include "quillory/base/device/TimeUtils.h"
#include "quillory/base/logging/QuilLogger.h"
#include "quillory/club/accounts/Authentication.h"
#include "quillory/club/accounts/google/GoogleSignIn.h"
#include "quillory/club/accounts/SignInForm.h"
#include "quillory/club/config/AuthenticationConfig.h"

using enum Quillory::Authentication::Providers;

namespace Quillory {

namespace {
const engine::Registered<GoogleSignInWrapper> registered{"GoogleSignInWrapper"};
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
    if (!initialized) co_return std::string();
    const PhoneAccount::Proof user = co_await GoogleSignIn::SignIn();
    if (!user.error.empty()) QuilLogger::LogError("GoogleSignInWrapper::Login: " + user.error);
    if (user.token.empty()) co_return std::string();
    co_return co_await RenewAccessTokenFirebaseAsync(user.token);
}

Task<std::string> GoogleSignInWrapper::RenewAccessTokenFirebaseAsync(std::string code) {
    is_renewing_access_token = true;
    Request::Form form;
    form.emplace_back("code", code);
    form.emplace_back("project_id", AuthenticationConfig::Present().google_api_project_id);
    form.emplace_back("deviceId", co_await Authentication::KnownDeviceID());
    const Request::Reply reply =
        co_await Request::Post(AuthenticationConfig::Present().google_api_refresh_access_token_url, form);
    renew_access_token_timer = 0;
    is_renewing_access_token = false;
    co_return reply.success ? reply.text : std::string();
}

Task<> GoogleSignInWrapper::SignIn() {
    const std::string token = co_await RequestToken();
    if (token.empty()) {
        Authentication::SignedInFailedCallback(
            GOOGLE, "Error: GoogleSignInWrapper - failed to acquire access token.");
        co_return;
    }
    const Request::Form form =
        co_await SignInForm(token, AuthenticationConfig::Present().google_api_project_id);
    auto account =
        AccountIn(co_await Request::Post(AuthenticationConfig::Present().google_api_sign_in_url, form));
    if (account && account->status.find("OK") == std::string::npos) account.reset();
    EndSignIn(GOOGLE, "GoogleSignInWrapper", account);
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
    if (Authentication::GetCurrentAuthProvider() != GOOGLE) return;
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
