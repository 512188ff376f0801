#pragma once
#include <string>

#include "quillory/club/accounts/phone/PhoneAccount.h"
#include "quillory/Quillory.h"

namespace Quillory {

/// Signs parents in with the Google account of their phone.
///
/// One component of the first scene serves the whole process. Before `Init` everything fails.
class GoogleSignInWrapper : public engine::Component {
public:
    static void Init();
    /// `Authentication` tells its listeners how it went.
    static Task<> SignIn();
    static void SignOut();
    /// Lets the parent sign in again and gives what deleting the account asks for; empty when that fails.
    static Task<std::string> RequestToken();

    static Ref<GoogleSignInWrapper> instance;

protected:
    void OnWake() override;
    void OnUpdate() override;

private:
    /// Its token is one that the club's server takes.
    static Task<PhoneAccount::Proof> Prove();
    static Task<std::string> RenewAccessTokenFirebaseAsync(std::string code);
    static Task<> RenewToken();

    static inline bool initialized = false;
    static inline double renew_access_token_timer = 0;
    static inline bool is_renewing_access_token = false;
    static inline bool is_generating_token = false;
};

}
