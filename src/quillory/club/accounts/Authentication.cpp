#include "quillory/club/accounts/Authentication.h"

#include "engine/authored/Record.h"
#include "engine/objects/routines/Answer.h"
#include "quillory/base/device/PlatformUtils.h"
#include "quillory/base/logging/QuilLogger.h"
#include "quillory/base/native_tools/QuilTools.h"
#include "quillory/club/accounts/amazon/AmazonLoginBridge.h"
#include "quillory/club/accounts/amazon/LoginWithAmazonWrapper.h"
#include "quillory/club/accounts/apple/SignInWithAppleWrapper.h"
#include "quillory/club/accounts/AuthenticationData.h"
#include "quillory/club/accounts/google/GoogleSignInWrapper.h"
#include "quillory/club/accounts/server/DatabaseConnector.h"
#include "quillory/club/analytics/SubscriptionFirebaseAnalytics.h"
#include "quillory/club/config/SubscriptionDataConfig.h"

using Quillory::Subscription::AuthenticationData;
using Quillory::Subscription::SubscriptionFirebaseAnalytics;

namespace Quillory {

namespace {

const engine::Registered<Authentication> registered{"Authentication"};

template <class T>
void LogRecord(const char* name, const T& record) {
    QuilLogger::Log(std::string(name) + "\n" + engine::WriteRecord(record).Write());
}

/// What both answers of the server tell of an account.
template <class T>
void RememberFlags(const T& data) {
    AuthenticationData::anonymous_user = data.anonymousUser;
    AuthenticationData::email_added = data.emailAdded;
    AuthenticationData::promotions_consent = data.promotionsConsent;
    AuthenticationData::newsletter_consent = data.newsletterConsent;
}

/// How parents sign in with the account of their phone's maker. A build is made for one platform.
struct PhoneMaker {
    std::string_view platform;
    Authentication::Providers provider;
    void (*init)();
    void (*signIn)();
    void (*signOut)();
};

const PhoneMaker& MakerOfThisBuild() {
    using enum Authentication::Providers;
    static constexpr PhoneMaker makers[] = {
        {"android", LOCAL_GOOGLE_PLAY, &GoogleSignInWrapper::Init, [] { GoogleSignInWrapper::SignIn(); },
         &GoogleSignInWrapper::SignOut},
        {"ios", LOCAL_APPLE, [] {}, [] { SignInWithAppleWrapper::SignIn(); },
         &SignInWithAppleWrapper::SignOut},
        {"amazon", LOCAL_AMAZON, &Subscription::Amazon::AmazonLoginBridge::Init,
         &LoginWithAmazonWrapper::SignIn, &LoginWithAmazonWrapper::SignOut},
    };
    static constexpr PhoneMaker nobody{"", NONE, [] {}, [] {}, [] {}};
    const std::string platform = PlatformUtils::GetCurrentPlatformName();
    const auto found = std::ranges::find(makers, platform, &PhoneMaker::platform);
    return found == std::end(makers) ? nobody : *found;
}

/// Amazon's devices tell another id each time; there the first one is kept.
constexpr const char* AMAZON_DEVICE_ID_KEY = "subscription_amazon_device_id";

Task<std::string> StoredDeviceID() {
    engine::Answer<const std::string&> answer;
    QuilTools::instance->GetValueAsync(AMAZON_DEVICE_ID_KEY, answer, "");
    co_return (co_await answer).value_or("");
}

Task<std::string> ReceivedDeviceID() {
    engine::Answer<const std::string&> answer;
    QuilTools::onReceivedDeviceAppSetId.Add(answer);
    QuilTools::instance->RequestDeviceId();
    co_return (co_await answer).value_or("");
}

Task<> AskForDeviceID() {
    while (!QuilTools::instance) co_await NextFrame;
    const bool isKept = MakerOfThisBuild().platform == "amazon";
    std::string device_id;
    if (isKept) device_id = co_await StoredDeviceID();
    if (device_id.empty()) {
        device_id = co_await ReceivedDeviceID();
        if (isKept && QuilTools::instance)
            QuilTools::instance->SetValueAsync(AMAZON_DEVICE_ID_KEY, device_id);
    }
    QuilLogger::Log("Device ID: " + device_id);
    Authentication::DeviceID = device_id;
}

}

Ref<Authentication> Authentication::instance;

void Authentication::OnWake() {
    if (instance) return Object().Destroy();
    instance = this;
    Object().SetParent(nullptr);
    Object().SetPersistent();
    Listen(Subscription::SubscriptionDataConfig::onServed, [] { SignInSilently(); });
    AskForDeviceID();
}

void Authentication::OnUpdate() {
    if (isInit || !Subscription::SubscriptionDataConfig::isLoadedFromServer) return;
    QuilLogger::Log("Init Authentication");
    isInit = true;
    MakerOfThisBuild().init();
}

Task<std::string> Authentication::KnownDeviceID() {
    while (DeviceID.empty()) co_await NextFrame;
    co_return DeviceID;
}

void Authentication::SignIn() {
    MakerOfThisBuild().signIn();
}

void Authentication::SignOut(bool called_from_init) {
    if (!called_from_init) {
        OnAttributedUserChanged({});
        AuthenticationData::Clear();
    }
    MakerOfThisBuild().signOut();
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
    if (!IsAllDataSet()) {
        SignOut(false);
        co_return;
    }
    SignOut(true);
    const std::string pseudo_id = AuthenticationData::pseudo_id;
    const auto data = co_await DatabaseConnector::SignInSilently();
    // Whoever has signed in meanwhile was not meant.
    if (data && pseudo_id == AuthenticationData::pseudo_id.Value()) OnSilentSignIn(*data);
}

void Authentication::OnSilentSignIn(const SilentSignInData& data) {
    LogRecord("SilentSignInData", data);
    if (!data.canLogin) return SignOut(false);
    if (!AuthenticationData::signed_in) return;
    OnAttributedUserChanged(AuthenticationData::pseudo_id);
    RememberFlags(data);
}

Authentication::Providers Authentication::GetCurrentAuthProvider() {
    return AuthenticationData::pseudo_id.Value().empty() ? Providers::NONE : MakerOfThisBuild().provider;
}

void Authentication::SignedInSuccessfullyCallback(const std::string& message, const UserData& data,
                                                  const std::string& email) {
    SubscriptionFirebaseAnalytics::SignInSuccess();
    LogRecord("UserData", data);
    OnAttributedUserChanged(data.pseudoId);
    AuthenticationData::pseudo_id = data.pseudoId;
    RememberFlags(data);
    AuthenticationData::display_email = email;
    AuthenticationData::signed_in_using_email = !email.empty();
    // Last, so that who hears of it finds the rest in place.
    AuthenticationData::signed_in = true;
    UserSignedInSuccessfully(message, data);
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
