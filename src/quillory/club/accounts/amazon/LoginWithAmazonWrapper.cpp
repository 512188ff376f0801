#include "quillory/club/accounts/amazon/LoginWithAmazonWrapper.h"

#include "quillory/base/logging/QuilLogger.h"
#include "quillory/club/accounts/amazon/AmazonLoginBridge.h"
#include "quillory/club/accounts/Authentication.h"
#include "quillory/club/accounts/SignInForm.h"
#include "quillory/club/config/AuthenticationConfig.h"

using namespace Quillory::Subscription::Amazon;
using enum Quillory::ClubDevice::Providers;

namespace Quillory {

namespace {
const Authentication::PhoneMaker offered{LOCAL_AMAZON, &AmazonLoginBridge::Init,
                                         &LoginWithAmazonWrapper::SignIn, &LoginWithAmazonWrapper::SignOut};
}

void LoginWithAmazonWrapper::SignIn() {
    AmazonLoginBridge::Login(
        {engine::Forever,
         [](const AuthorizationResult& result) { PostSignIn(result.access_token, result.user.email); }},
        {engine::Forever,
         [](const AuthCancellation&) {
             Authentication::SignedInFailedCallback(AMAZON, "LoginWithAmazonWrapper - sign in canceled.");
         }},
        {engine::Forever, [](const AuthError& error) {
             QuilLogger::Log("Amazon OnLoginError\n" + error.ToString());
             Authentication::SignedInFailedCallback(AMAZON,
                                                    "Error: LoginWithAmazonWrapper - " + error.ToString());
         }});
}

Task<> LoginWithAmazonWrapper::PostSignIn(std::string access_token, std::string email) {
    const AuthenticationConfig& config = AuthenticationConfig::Present();
    Request::Form form;
    if (co_await ClubDevice::IsKnown()) {
        if (!access_token.empty()) form.emplace_back("token", access_token);
        form.emplace_back("device_id_singular", ClubDevice::id);
        form.emplace_back("project_id", config.google_api_project_id);
        form.emplace_back("deviceId", ClubDevice::id);
        form.emplace_back("country", ClubDevice::Country());
    }
    const Request::Reply reply = co_await Request::Post(config.amazon_sign_in_url, form);
    EndSignIn(AMAZON, "LoginWithAmazonWrapper", AccountIn(reply), email);
}

void LoginWithAmazonWrapper::SignOut() {
    AmazonLoginBridge::Logout(
        {engine::Forever,
         [] { Authentication::SignedOutSuccessfullyCallback("Amazon successfully signed out."); }},
        {engine::Forever, [](const AuthError& error) {
             Authentication::SignedOutFailedCallback("Amazon sign out error: " + error.ToString());
         }});
}

Task<std::string> LoginWithAmazonWrapper::RequestToken() {
    engine::OneShot<std::string> token;
    AmazonLoginBridge::Login(
        {engine::Forever,
         [token](const AuthorizationResult& result) mutable { token.Set(result.access_token); }},
        {engine::Forever, [token](const AuthCancellation&) mutable { token.Set(); }},
        {engine::Forever, [token](const AuthError&) mutable { token.Set(); }});
    co_return co_await token;
}

}
