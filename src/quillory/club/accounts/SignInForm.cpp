#include "quillory/club/accounts/SignInForm.h"

#include "quillory/club/accounts/AuthenticationData.h"

namespace Quillory {

Task<Request::Form> SignInForm(std::string token, std::string project_id) {
    Request::Form form;
    if (!co_await ClubDevice::IsKnown()) co_return form;
    form.emplace_back("device_id_singular", ClubDevice::id);
    form.emplace_back("token", token);
    if (!project_id.empty()) form.emplace_back("project_id", project_id);
    form.emplace_back("deviceId", ClubDevice::id);
    form.emplace_back("country", ClubDevice::Country());
    const std::string pseudo_id = Subscription::AuthenticationData::pseudo_id;
    if (!pseudo_id.empty()) form.emplace_back("anonymous_user_id", pseudo_id);
    co_return form;
}

std::optional<UserData> AccountIn(const Request::Reply& reply) {
    auto data = reply.As<UserData>();
    if (data && data->pseudoId.empty()) data.reset();
    return data;
}

bool EndSignIn(Authentication::Providers provider, const std::string& way,
               const std::optional<UserData>& account, const std::string& email) {
    if (account) {
        Authentication::SignedInSuccessfullyCallback(provider, way + " - signed in successfully.", *account,
                                                     email);
    } else {
        Authentication::SignedInFailedCallback(provider, "Error: " + way + " - failed to sign in.");
    }
    return account.has_value();
}

}
