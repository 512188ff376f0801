#pragma once
#include <optional>
#include <string>

#include "quillory/club/accounts/server/Request.h"
#include "quillory/club/accounts/UserData.h"
#include "quillory/Quillory.h"

namespace Quillory {

/// What the club's server does for an account. True when it was done: `co_await
/// DatabaseConnector::AddFeedbackEmail(email)`. Posts to the same address go one after the other.
class DatabaseConnector {
public:
    // --- consents and feedback
    static Task<bool> SetEmailConsent(bool promotions, bool newsletter);
    /// The same for those who write the letters.
    static Task<bool> UpdateOmnisedContact(bool promotions, bool newsletter);
    static Task<bool> AddFeedbackEmail(std::string email);

    // --- deletion, with the token that the way of signing in gives
    static Task<bool> DeleteEmailPassAccount(std::string token);
    static Task<bool> DeleteGoogleAccount(std::string token);
    static Task<bool> DeleteAppleAccount(std::string token);
    static Task<bool> DeleteAmazonAccount(std::string token);

    /// Nothing when the server could not be asked.
    static Task<std::optional<SilentSignInData>> SignInSilently();
    static bool SilentSignInRunning();
    static inline Event<bool> OnSilentSignInRunningValueChanged;

private:
    static Task<Request::Reply> PostRequest(std::string url, Request::Form form, bool addAuthParams);
    static Task<bool> PostForSuccess(std::string url, Request::Form form, bool addAuthParams = true);
    static Task<Request::Form> AuthenticationParams();
};

}
