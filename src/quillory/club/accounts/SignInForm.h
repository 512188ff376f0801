#pragma once
#include <optional>
#include <string>

#include "quillory/club/accounts/Authentication.h"
#include "quillory/club/accounts/server/Request.h"

namespace Quillory {

/// What the club's server hears when the holder of a token signs in. Waits until the device is known; empty
/// when that takes too long. `project_id` stays out when it is empty.
Task<Request::Form> SignInForm(std::string token, std::string project_id);

/// The account in the server's answer; nothing when it names none, whatever else it says.
std::optional<UserData> AccountIn(const Request::Reply& reply);

/// Lets `Authentication` tell its listeners how it went. `way` is the class that signs in, for developers,
/// and `email` the account's address. True with an account.
bool EndSignIn(Authentication::Providers provider, const std::string& way,
               const std::optional<UserData>& account, const std::string& email);

}
