#pragma once
#include <string>

#include "quillory/Quillory.h"

namespace Quillory {

/// Signs parents in with the Apple account of their phone.
class SignInWithAppleWrapper {
public:
    /// `Authentication` tells its listeners how it went.
    static Task<> SignIn();
    static void SignOut();
    /// What deleting the account asks for; empty when that fails, also while another request is under way.
    static Task<std::string> RequestToken();

    /// The user of the last sign-in in the saved data.
    static constexpr const char* APPLE_UUID_KEY = "sign_in_with_apple_uuid";

private:
    static inline bool login_in_progress = false;
};

}
