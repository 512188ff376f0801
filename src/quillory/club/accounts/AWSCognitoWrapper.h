#pragma once
#include <string>

#include "quillory/club/accounts/server/LostAnswers.h"
#include "quillory/Quillory.h"

namespace Quillory {

/// Signs parents in with their e-mail address and a password.
class AWSCognitoWrapper {
public:
    /// True when the parent is signed in. `Authentication` tells its listeners either way.
    static Task<bool> Login(std::string username, std::string password);

    struct TokenReply {
        /// Empty when the password was refused.
        std::string token;
        /// Why, one of `AmazonAWS::Cognito::ErrorCodes`.
        std::string error;
    };
    /// What changing the password and deleting the account ask for.
    static Task<TokenReply> RequestToken(std::string username, std::string password);
    /// Whether there is such an account, confirmed or not, and this is its password.
    static Task<Ending> Opens(std::string username, std::string password);

private:
    static Task<bool> SignInAsync(std::string token, std::string email);
};

}
