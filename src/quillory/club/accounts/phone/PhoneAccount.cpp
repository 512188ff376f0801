#include "quillory/club/accounts/phone/PhoneAccount.h"

#include "engine/net/Http.h"
#include "engine/settings/Settings.h"

namespace Quillory {

Task<PhoneAccount::Proof> PhoneAccount::Prove(std::string provider) {
    const std::string account = engine::Settings::Text("phone_account");
    if (account.empty()) co_return Proof{{}, "There is no account on this device"};
    const engine::Http::Fields form{{"account", account}};
    const std::string url = engine::Settings::Text("phone_identity_url") + "/" + provider;
    const engine::HttpRequest answer = co_await engine::Http::PostForm(url, form);
    if (!answer.HasSucceeded()) co_return Proof{{}, answer.Error()};
    co_return Proof{std::string(answer.Text()), {}};
}

}
