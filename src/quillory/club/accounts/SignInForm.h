#pragma once
#include <optional>
#include <string>

#include "quillory/club/accounts/UserData.h"
#include "quillory/club/server/Request.h"

namespace Quillory {

/// What the club's server hears when the holder of a token signs in. Waits until the device is known.
/// `project_id` stays out when it is empty.
Task<Request::Form> SignInForm(std::string token, std::string project_id);

/// The account in the server's answer; nothing when it names none, whatever else it says.
std::optional<UserData> AccountIn(const Request::Reply& reply);

}
