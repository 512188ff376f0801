#pragma once
#include <string>

#include "quillory/Quillory.h"

namespace Quillory {

/// Signs parents in with the Amazon account of their device.
class LoginWithAmazonWrapper {
public:
    /// `Authentication` tells its listeners how it went.
    static void SignIn();
    static void SignOut();
    /// What deleting the account asks for; empty when that fails.
    static Task<std::string> RequestToken();

private:
    static Task<> PostSignIn(std::string access_token, std::string email);
};

}
