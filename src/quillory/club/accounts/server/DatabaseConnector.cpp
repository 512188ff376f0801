#include "quillory/club/accounts/server/DatabaseConnector.h"

#include <set>

#include "engine/settings/Platform.h"
#include "engine/text/EnumNames.h"
#include "quillory/base/config/AppConfig.h"
#include "quillory/base/devtools/DebugConsole.h"
#include "quillory/base/logging/QuilLogger.h"
#include "quillory/club/accounts/AuthenticationData.h"
#include "quillory/club/accounts/server/ClubDevice.h"
#include "quillory/club/accounts/server/Request.h"
#include "quillory/club/config/AuthenticationConfig.h"
#include "quillory/club/config/ClubVersion.h"

using Quillory::Subscription::AuthenticationData;

namespace Quillory {

namespace {

/// Addresses that have a post under way.
std::set<std::string> currentRequests;

void SetRunning(const std::string& url, bool isRunning) {
    if (isRunning) {
        currentRequests.insert(url);
    } else {
        currentRequests.erase(url);
    }
    if (url == AuthenticationConfig::Present().db_connector_silent_sign_in)
        DatabaseConnector::OnSilentSignInRunningValueChanged(isRunning);
}

void TryAddField(Request::Form& form, const std::string& key, const std::string& value) {
    if (value.empty()) return QuilLogger::LogError(key + " is null or empty");
    form.emplace_back(key, value);
}

/// What helps those who read the server's log.
std::string Description() {
    constexpr const char* SEPARATOR = ";";
    const std::string signed_in = AuthenticationData::signed_in ? "True" : "False";
    return signed_in + SEPARATOR + AuthenticationData::pseudo_id.Value() + SEPARATOR +
           std::string(engine::NameOf(ClubDevice::CurrentProvider())) + SEPARATOR +
           Subscription::CLUB_VERSION + SEPARATOR + "1006" + SEPARATOR + engine::Platform::Version();
}

/// Who asks.
void AddAuthenticationParams(Request::Form& form) {
    form.emplace_back("device_id_singular", ClubDevice::id);
    form.emplace_back("deviceId", ClubDevice::id);
    form.emplace_back("auth_provider", std::to_string(static_cast<int>(ClubDevice::CurrentProvider())));
    form.emplace_back("country", ClubDevice::Country());
    form.emplace_back("platform", AppConfig::platform_name);
    TryAddField(form, "publicKey", AppConfig::settings ? AppConfig::settings->app_key : "");
    TryAddField(form, "pseudoId", AuthenticationData::pseudo_id);
    form.emplace_back("debug", Description());
    if (DebugConsole::console_open) form.emplace_back("print_logs", "1");
}

enum class Sender { Named, Nameless };

Task<Request::Reply> PostRequest(std::string url, Request::Form form, Sender sender) {
    if (url.empty()) co_return Request::Reply{};
    while (currentRequests.contains(url)) co_await NextFrame;
    SetRunning(url, true);
    Request::Reply reply;
    const bool isReady = sender == Sender::Nameless || co_await ClubDevice::IsKnown();
    if (isReady) {
        if (sender == Sender::Named) AddAuthenticationParams(form);
        reply = co_await Request::Post(url, form);
    }
    SetRunning(url, false);
    co_return reply;
}

Task<bool> PostForSuccess(std::string url, Request::Form form) {
    co_return (co_await PostRequest(url, form, Sender::Named)).success;
}

}

void LetterConsents::Fields(engine::FieldVisitor& field) {
    field("pseudoId", pseudoId);
    field("email", email);
    field("promotions", promotions);
    field("newsletter", newsletter);
}

Task<bool> DatabaseConnector::SetEmailConsent(bool promotions, bool newsletter) {
    return PostForSuccess(
        AuthenticationConfig::Present().set_contact_by_email_consent,
        {{"promotions", Request::Flag(promotions)}, {"newsletter", Request::Flag(newsletter)}});
}

Task<Request::Reply> DatabaseConnector::UpdateOmnisedContact(LetterConsents consents) {
    Request::Form form{{"pseudoId", consents.pseudoId}, {"email", consents.email}, {"origin", "app"}};
    if (consents.promotions) form.emplace_back("contentTypes[]", "qcb_promotional");
    if (consents.newsletter) form.emplace_back("contentTypes[]", "qcb_newsletter");
    return PostRequest(AuthenticationConfig::Present().db_connector_update_omnisend_contact, std::move(form),
                       Sender::Nameless);
}

Task<Request::Reply> DatabaseConnector::AddFeedbackEmail(std::string email) {
    return PostRequest(AuthenticationConfig::Present().db_connector_add_feedback_email,
                       {{"emailToAdd", std::move(email)}}, Sender::Named);
}

Task<bool> DatabaseConnector::DeleteEmailPassAccount(std::string token) {
    return PostForSuccess(AuthenticationConfig::Present().email_pass_delete_account_url,
                          {{"token", std::move(token)}});
}

Task<bool> DatabaseConnector::DeleteGoogleAccount(std::string token) {
    const AuthenticationConfig& config = AuthenticationConfig::Present();
    return PostForSuccess(config.google_delete_account_url,
                          {{"token", std::move(token)}, {"project_id", config.google_api_project_id}});
}

Task<bool> DatabaseConnector::DeleteAppleAccount(std::string token) {
    return PostForSuccess(AuthenticationConfig::Present().apple_delete_account_url,
                          {{"token", std::move(token)}});
}

Task<bool> DatabaseConnector::DeleteAmazonAccount(std::string token) {
    return PostForSuccess(AuthenticationConfig::Present().amazon_delete_account_url,
                          {{"token", std::move(token)}});
}

Task<std::optional<SilentSignInData>> DatabaseConnector::SignInSilently() {
    const std::string url = AuthenticationConfig::Present().db_connector_silent_sign_in;
    auto account = (co_await PostRequest(url, {}, Sender::Named)).As<SilentSignInData>();
    if (account && !account->canLogin) {
        QuilLogger::LogWarning("The club's server does not say whether the account is still welcome");
        account.reset();
    }
    co_return account;
}

bool DatabaseConnector::SilentSignInRunning() {
    return currentRequests.contains(AuthenticationConfig::Present().db_connector_silent_sign_in);
}

}
