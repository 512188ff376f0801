#include "quillory/club/accounts/phone/PhoneAccount.h"

#include "engine/settings/Settings.h"
#include "quillory/club/accounts/server/Request.h"

namespace Quillory {

Task<PhoneAccount::Proof> PhoneAccount::Prove(std::string provider) {
    const std::string account = engine::Settings::Text("phone_account");
    if (account.empty()) co_return Proof{.error = "There is no account on this device"};
    const std::string url = engine::Settings::Text("phone_identity_url") + "/" + provider;
    const Request::Reply reply = co_await Request::Post(url, {{"account", account}});
    if (!reply.success) co_return Proof{.error = reply.error};
    co_return Proof{.token = reply.text, .email = account};
}

}
