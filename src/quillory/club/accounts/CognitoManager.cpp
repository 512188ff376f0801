#include "quillory/club/accounts/CognitoManager.h"

#include "quillory/club/accounts/server/JSONBuilder.h"
#include "quillory/club/accounts/server/Request.h"
#include "quillory/club/config/AuthenticationConfig.h"

using Quillory::JSONBuilder;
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

/// It is logged and shown to developers, unlike everything else that comes back.
std::string AsErrorName(const std::string& error) {
    constexpr std::size_t LONGEST = 40;
    const bool isName = error.size() <= LONGEST && std::ranges::all_of(error, [](char letter) {
                            return ('A' <= letter && letter <= 'Z') || ('a' <= letter && letter <= 'z');
                        });
    return isName ? error : "UnknownError";
}

/// Whatever comes back, it becomes a response.
template <class T>
CognitoManager::Reply<T> PostRequest(std::string service, JSONBuilder payload, Request::Form others = {}) {
    Request::Form form{{"service", service}, {"payload", payload.Build()}};
    form.insert(form.end(), others.begin(), others.end());
    const std::string url = Quillory::AuthenticationConfig::Present().db_connector_aws_authentication;
    const Request::Reply reply = co_await Request::Post(url, form);
    const Response<T> unreadable{.status = 500, .payload = {}, .error = Response<T>::Unreadable};
    Response<T> response = Request::Read<Response<T>>(reply.text).value_or(unreadable);
    response.error = AsErrorName(response.error);
    co_return response;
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
