#include "quillory/club/accounts/CognitoManager.h"

#include "quillory/base/logging/QuilLogger.h"
#include "quillory/club/accounts/server/JSONBuilder.h"
#include "quillory/club/accounts/server/Request.h"
#include "quillory/club/config/AuthenticationConfig.h"

using Quillory::JSONBuilder;
using Quillory::QuilLogger;
using Quillory::Request;

namespace AmazonAWS::Cognito {

namespace {

constexpr const char* SERVICE_SIGNUP = "SignUp";
constexpr const char* SERVICE_CONFIRM_CODE = "ConfirmSignUp";
constexpr const char* SERVICE_RESEND_CODE = "ResendConfirmationCode";
constexpr const char* SERVICE_LOGIN = "InitiateAuth";
constexpr const char* SERVICE_FORGOT_PASSWORD = "ForgotPassword";
constexpr const char* SERVICE_CONFIRM_PASSWORD_RESET = "ConfirmForgotPassword";
constexpr const char* SERVICE_DELETE_USER = "DeleteUser";
constexpr const char* SERVICE_GET_USER = "GetUser";
constexpr const char* SERVICE_CHANGE_PASSWORD = "ChangePassword";

/// Whatever came back, it becomes a response.
template <class T>
Response<T> Read(const std::string& service, const std::string& text) {
    try {
        return engine::ReadRecord<Response<T>>(text);
    } catch (const engine::JsonError& error) {
        QuilLogger::LogError(std::string("Exception: ") + error.what());
        // What was to be a sign-in may hold its tokens.
        QuilLogger::LogError("Text: " +
                             (service == SERVICE_LOGIN ? std::to_string(text.size()) + " bytes" : text));
        return {.status = 500, .payload = {}, .error = "JsonError"};
    }
}

template <class T>
CognitoManager::Reply<T> PostRequest(std::string service, JSONBuilder payload, Request::Form others = {}) {
    Request::Form form{{"service", service}, {"payload", payload.Build()}};
    form.insert(form.end(), others.begin(), others.end());
    const std::string url = Quillory::AuthenticationConfig::Present().db_connector_aws_authentication;
    const Request::Reply reply = co_await Request::Post(url, form);
    co_return Read<T>(service, reply.text);
}

}

CognitoManager::Reply<SignUpResponse> CognitoManager::SignUp(std::string email, std::string password,
                                                             bool promotions, bool newsletter) {
    return PostRequest<SignUpResponse>(
        SERVICE_SIGNUP, JSONBuilder().AddKeyValue("Password", password).AddKeyValue("Username", email),
        {{"promotions", Request::Flag(promotions)}, {"newsletter", Request::Flag(newsletter)}});
}

CognitoManager::Reply<bool> CognitoManager::ConfirmSignUp(std::string email, std::string code) {
    return PostRequest<bool>(
        SERVICE_CONFIRM_CODE,
        JSONBuilder().AddKeyValue("ConfirmationCode", code).AddKeyValue("Username", email));
}

CognitoManager::Reply<bool> CognitoManager::ResendConfirmationCode(std::string email) {
    return PostRequest<bool>(SERVICE_RESEND_CODE, JSONBuilder().AddKeyValue("Username", email));
}

CognitoManager::Reply<bool> CognitoManager::ForgotPassword(std::string email) {
    return PostRequest<bool>(SERVICE_FORGOT_PASSWORD, JSONBuilder().AddKeyValue("Username", email));
}

CognitoManager::Reply<bool> CognitoManager::ConfirmForgotPassword(std::string email, std::string password,
                                                                  std::string code) {
    return PostRequest<bool>(SERVICE_CONFIRM_PASSWORD_RESET, JSONBuilder()
                                                                 .AddKeyValue("Password", password)
                                                                 .AddKeyValue("Username", email)
                                                                 .AddKeyValue("ConfirmationCode", code));
}

CognitoManager::Reply<LoginResponse> CognitoManager::InitiateAuth(std::string email, std::string password) {
    return PostRequest<LoginResponse>(
        SERVICE_LOGIN, JSONBuilder()
                           .AddKeyValue("AuthFlow", "USER_PASSWORD_AUTH")
                           .AddKeyObject("AuthParameters", {{"USERNAME", email}, {"PASSWORD", password}}));
}

CognitoManager::Reply<bool> CognitoManager::DeleteUser(std::string accessCode) {
    return PostRequest<bool>(SERVICE_DELETE_USER, JSONBuilder().AddKeyValue("AccessToken", accessCode));
}

CognitoManager::Reply<GetUserDataResponse> CognitoManager::GetUser(std::string accessCode) {
    return PostRequest<GetUserDataResponse>(SERVICE_GET_USER,
                                            JSONBuilder().AddKeyValue("AccessToken", accessCode));
}

CognitoManager::Reply<bool> CognitoManager::ChangePassword(std::string accessCode, std::string oldPassword,
                                                           std::string newPassword) {
    return PostRequest<bool>(SERVICE_CHANGE_PASSWORD, JSONBuilder()
                                                          .AddKeyValue("AccessToken", accessCode)
                                                          .AddKeyValue("PreviousPassword", oldPassword)
                                                          .AddKeyValue("ProposedPassword", newPassword));
}

}
