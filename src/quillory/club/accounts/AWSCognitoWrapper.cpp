#include "quillory/club/accounts/AWSCognitoWrapper.h"

#include "quillory/club/accounts/Authentication.h"
#include "quillory/club/accounts/CognitoManager.h"
#include "quillory/club/accounts/SignInForm.h"
#include "quillory/club/config/AuthenticationConfig.h"

using AmazonAWS::Cognito::CognitoManager;
using AmazonAWS::Cognito::ErrorCodes;
using enum Quillory::ClubDevice::Providers;

namespace Quillory {

Task<AWSCognitoWrapper::TokenReply> AWSCognitoWrapper::RequestToken(std::string username,
                                                                    std::string password) {
    const auto reply = co_await CognitoManager::InitiateAuth(username, password);
    if (!reply.Successfull()) co_return TokenReply{{}, reply.error};
    co_return TokenReply{reply.Data().AccessToken(), {}};
}

Task<Ending> AWSCognitoWrapper::Opens(std::string username, std::string password) {
    const TokenReply reply = co_await RequestToken(username, password);
    if (!reply.token.empty() || reply.error == ErrorCodes::UserNotConfirmedException) co_return Ending::Done;
    const bool isRefused =
        reply.error == ErrorCodes::NotAuthorizedException || reply.error == ErrorCodes::UserNotFoundException;
    co_return isRefused ? Ending::Undone : Ending::Unknown;
}

Task<bool> AWSCognitoWrapper::Login(std::string username, std::string password) {
    const TokenReply reply = co_await RequestToken(username, password);
    if (!reply.token.empty()) co_return co_await SignInAsync(reply.token, username);
    Authentication::SignedInFailedCallback(EMAIL_PASS, reply.error);
    co_return false;
}

Task<bool> AWSCognitoWrapper::SignInAsync(std::string token, std::string email) {
    const Request::Form form = co_await SignInForm(token, {});
    const Request::Reply reply =
        co_await Request::Post(AuthenticationConfig::Present().email_pass_sign_in_url, form);
    co_return EndSignIn(EMAIL_PASS, "AWSCognitoWrapper", AccountIn(reply), email);
}

}
