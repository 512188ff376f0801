#pragma once
#include <optional>
#include <string>

#include "engine/authored/Fields.h"

namespace Quillory {

/// What the club's server knows of an account that has just signed in.
struct UserData {
    std::string status;
    /// Its name at the server. Without one, nobody is signed in.
    std::string pseudoId;
    bool anonymousUser = false;
    bool emailAdded = false;
    bool promotionsConsent = false;
    bool newsletterConsent = false;

    void Fields(engine::FieldVisitor& field);
};

/// The same at a later start.
struct SilentSignInData {
    std::string status;
    /// The account is still welcome. An answer without it tells nothing.
    std::optional<bool> canLogin;
    bool anonymousUser = false;
    bool emailAdded = false;
    bool promotionsConsent = false;
    bool newsletterConsent = false;

    void Fields(engine::FieldVisitor& field);
};

}
