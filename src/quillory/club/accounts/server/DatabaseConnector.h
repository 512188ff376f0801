#pragma once
#include <optional>
#include <string>

#include "quillory/club/accounts/server/Request.h"
#include "quillory/club/accounts/UserData.h"
#include "quillory/Quillory.h"

namespace Quillory {

/// Which letters a parent wants, and where they go.
struct LetterConsents {
    /// The account's name at the server.
    std::string pseudoId;
    std::string email;
    bool promotions = false;
    bool newsletter = false;

    bool operator==(const LetterConsents&) const = default;
    void Fields(engine::FieldVisitor& field);
};

/// The functions of the club's server, which alone reaches the publisher's database. True when the server has
/// done it: `co_await DatabaseConnector::AddFeedbackEmail(email)`.
///
/// Each operation is one post, and always ends. Posts to the same function go one after the other.
class DatabaseConnector {
public:
    // --- letters
    static Task<bool> SetEmailConsent(bool promotions, bool newsletter);
    /// The same for those who write the letters, whoever is signed in by now.
    static Task<Request::Reply> UpdateOmnisedContact(LetterConsents consents);
    static Task<Request::Reply> AddFeedbackEmail(std::string email);

    // --- deletion of the account that is signed in, with the token of the way in which it was
    static Task<bool> DeleteEmailPassAccount(std::string token);
    static Task<bool> DeleteGoogleAccount(std::string token);
    static Task<bool> DeleteAppleAccount(std::string token);
    static Task<bool> DeleteAmazonAccount(std::string token);

    // --- whether the account of the last start is still welcome
    /// Nothing when the server could not be asked or does not say.
    static Task<std::optional<SilentSignInData>> SignInSilently();
    static bool SilentSignInRunning();
    static inline Event<bool> OnSilentSignInRunningValueChanged;
};

}
