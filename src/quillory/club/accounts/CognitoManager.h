#pragma once
#include <string>

#include "quillory/club/accounts/CognitoResponses.h"
#include "quillory/Quillory.h"

namespace AmazonAWS::Cognito {

/// Club accounts made of an e-mail address and a password. Each operation is one request to the club's
/// server, which always ends in a response: `co_await CognitoManager::ForgotPassword(email)`.
class CognitoManager {
public:
    template <class T>
    using Reply = Quillory::Task<Response<T>>;

    /// The address gets a letter with a code or link that confirms it.
    static Reply<SignUpResponse> SignUp(std::string email, std::string password, bool promotions,
                                        bool newsletter);
    static Reply<bool> ConfirmSignUp(std::string email, std::string code);
    static Reply<bool> ResendConfirmationCode(std::string email);

    /// The address gets a letter with a code.
    static Reply<bool> ForgotPassword(std::string email);
    static Reply<bool> ConfirmForgotPassword(std::string email, std::string password, std::string code);

    // --- for a signed-in parent; `AWSCognitoWrapper::RequestToken` gives the access code
    static Reply<bool> ChangePassword(std::string accessCode, std::string oldPassword,
                                      std::string newPassword);
    static Reply<GetUserDataResponse> GetUser(std::string accessCode);
    static Reply<bool> DeleteUser(std::string accessCode);

    static Reply<LoginResponse> InitiateAuth(std::string email, std::string password);
};

}
