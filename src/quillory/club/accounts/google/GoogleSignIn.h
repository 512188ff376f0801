#pragma once
#include <string>

#include "quillory/club/accounts/phone/PhoneAccount.h"

namespace Quillory {

/// Google's own sign-in on the phone. The tokens are codes that can be exchanged once, by the server whose
/// client the app is.
class GoogleSignIn {
public:
    static void Configure(std::string webClientId);
    static Task<PhoneAccount::Proof> SignIn();
    /// Fails unless somebody has signed in and not out again.
    static Task<PhoneAccount::Proof> SignInSilently();
    static void SignOut();
};

}
