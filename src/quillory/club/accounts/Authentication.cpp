#include "quillory/club/accounts/Authentication.h"

#include "engine/authored/Record.h"
#include "quillory/base/logging/QuilLogger.h"
#include "quillory/club/accounts/AuthenticationData.h"
#include "quillory/club/accounts/EmailConsents.h"
#include "quillory/club/accounts/server/DatabaseConnector.h"
#include "quillory/club/analytics/SubscriptionFirebaseAnalytics.h"
#include "quillory/club/config/SubscriptionDataConfig.h"

using Quillory::Subscription::AuthenticationData;
using Quillory::Subscription::EmailConsents;
using Quillory::Subscription::SubscriptionFirebaseAnalytics;

namespace Quillory {

namespace {

const engine::Registered<Authentication> registered{"Authentication"};

/// What the game makes of an answer. The server's own words and the account's name stay out of the log.
template <class T>
void LogRecord(const char* name, T record) {
    record.status.clear();
    if constexpr (requires { record.pseudoId; }) record.pseudoId.clear();
    QuilLogger::Log(std::string(name) + "\n" + engine::WriteRecord(record).Write());
}

/// What both answers of the server tell of an account.
template <class T>
void RememberFlags(const T& data) {
    AuthenticationData::anonymous_user = data.anonymousUser;
    AuthenticationData::email_added = data.emailAdded;
    EmailConsents::Learn(data.promotionsConsent, data.newsletterConsent);
}

std::vector<const Authentication::PhoneMaker*>& Makers() {
    static std::vector<const Authentication::PhoneMaker*> makers;
    return makers;
}

/// A build is made for one platform.
const Authentication::PhoneMaker* MakerOfThisBuild() {
    const auto found =
        std::ranges::find(Makers(), ClubDevice::Provider(), &Authentication::PhoneMaker::provider);
    return found == Makers().end() ? nullptr : *found;
}

}

Authentication::PhoneMaker::PhoneMaker(Providers provider, void (*init)(), void (*signIn)(),
                                       void (*signOut)())
    : provider(provider), init(init), signIn(signIn), signOut(signOut) {
    Makers().push_back(this);
}

Ref<Authentication> Authentication::instance;

void Authentication::OnWake() {
    if (instance) return Object().Destroy();
    instance = this;
    Object().SetParent(nullptr);
    Object().SetPersistent();
    Listen(Subscription::SubscriptionDataConfig::onServed, [] { SignInSilently(); });
    ClubDevice::Identify();
}

void Authentication::OnUpdate() {
    if (isInit || !Subscription::SubscriptionDataConfig::isLoadedFromServer) return;
    QuilLogger::Log("Init Authentication");
    isInit = true;
    if (const PhoneMaker* maker = MakerOfThisBuild()) maker->init();
}

void Authentication::SignIn() {
    if (const PhoneMaker* maker = MakerOfThisBuild()) maker->signIn();
}

void Authentication::SignOut(bool called_from_init) {
    if (!called_from_init) {
        OnAttributedUserChanged({});
        AuthenticationData::Clear();
    }
    if (const PhoneMaker* maker = MakerOfThisBuild()) maker->signOut();
}

bool Authentication::IsAllDataSet() {
    const bool isSignedIn = AuthenticationData::signed_in;
    const bool isNameless = AuthenticationData::pseudo_id.Value().empty();
    QuilLogger::LogFormat(engine::LogLevel::Info,
                          "Subscription Data: \nSigned in: '{0}',\nPseudo ID null or empty: '{1}'\n",
                          {isSignedIn ? "True" : "False", isNameless ? "True" : "False"});
    return isSignedIn && !isNameless;
}

Task<> Authentication::SignInSilently() {
    while (AuthenticationData::signed_in.IsAnyValueLoading()) co_await NextFrame;
    if (IsAllDataSet()) {
        SignOut(true);
        co_await AskWhetherWelcome();
    } else {
        SignOut(false);
    }
    EmailConsents::SendUnsent();
}

Task<> Authentication::AskWhetherWelcome() {
    const std::string pseudo_id = AuthenticationData::pseudo_id;
    const auto data = co_await DatabaseConnector::SignInSilently();
    // Whoever has signed in meanwhile was not meant.
    if (data && pseudo_id == AuthenticationData::pseudo_id.Value()) OnSilentSignIn(*data);
}

void Authentication::OnSilentSignIn(const SilentSignInData& data) {
    LogRecord("SilentSignInData", data);
    if (data.canLogin == false) {
        EmailConsents::SendForTheLastTime();
        return SignOut(false);
    }
    if (!AuthenticationData::signed_in) return;
    OnAttributedUserChanged(AuthenticationData::pseudo_id);
    RememberFlags(data);
}

void Authentication::SignedInSuccessfullyCallback(Providers provider, const std::string& message,
                                                  const UserData& data, const std::string& email) {
    SubscriptionFirebaseAnalytics::SignInSuccess();
    LogRecord("UserData", data);
    OnAttributedUserChanged(data.pseudoId);
    AuthenticationData::pseudo_id = data.pseudoId;
    RememberFlags(data);
    AuthenticationData::display_email = email;
    AuthenticationData::signed_in_using_email = provider == Providers::EMAIL_PASS;
    // Last, so that who hears of it finds the rest in place.
    AuthenticationData::signed_in = true;
    UserSignedInSuccessfully(message, data);
    EmailConsents::SendUnsent();
}

void Authentication::SignedInFailedCallback(Providers provider, const std::string& message) {
    using enum Providers;
    if (provider != GOOGLE && provider != APPLE && provider != AMAZON && provider != EMAIL_PASS) return;
    SubscriptionFirebaseAnalytics::SignInFailed();
    UserSignedInFailed(message);
    QuilLogger::Log(message);
}

void Authentication::SignedOutSuccessfullyCallback(const std::string& message) {
    OnAttributedUserChanged({});
    UserSignedOutSuccessfully(message);
}

}
