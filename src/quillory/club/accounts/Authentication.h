#pragma once
#include "quillory/club/accounts/server/ClubDevice.h"
#include "quillory/club/accounts/UserData.h"
#include "quillory/Quillory.h"

namespace Quillory {

/// Signs parents in to the club and out of it. Whichever way they take, a finished sign-in becomes the
/// account state (`AuthenticationData`) here, and screens hear of it here.
///
/// One component of the first scene serves the whole process.
class Authentication : public engine::Component {
public:
    /// With the account of the phone's maker. `AWSCognitoWrapper::Login` takes an address and a password.
    static void SignIn();
    /// Forgets the account on this device. At a start only the maker's own sign-in is dropped.
    static void SignOut(bool called_from_init);
    /// Asks the server whether the account that was signed in at the last start is still welcome.
    static Task<> SignInSilently();

    /// A message for developers, and what the server knows of the account.
    static inline Event<const std::string&, const UserData&> UserSignedInSuccessfully;
    /// A text for developers or one of `AmazonAWS::Cognito::ErrorCodes`.
    static inline Event<const std::string&> UserSignedInFailed;
    static inline Event<const std::string&> UserSignedOutSuccessfully;
    static inline Event<const std::string&> UserSignedOutFailed;

    /// By whose name at the server the attribution SDK shall know this player; empty for nobody's.
    static inline Event<const std::string&> OnAttributedUserChanged;

    using Providers = ClubDevice::Providers;
    static constexpr auto& GetCurrentAuthProvider = ClubDevice::CurrentProvider;
    static constexpr std::string& DeviceID = ClubDevice::id;

    /// How parents sign in with the account of a phone's maker. Each way offers itself in its own file:
    /// `const Authentication::PhoneMaker offered{LOCAL_APPLE, ...}`.
    struct PhoneMaker {
        PhoneMaker(Providers provider, void (*init)(), void (*signIn)(), void (*signOut)());

        Providers provider;
        void (*init)();
        void (*signIn)();
        void (*signOut)();
    };

    // --- how the ways to sign in report back
    /// `email` may be empty unless it was the way in.
    static void SignedInSuccessfullyCallback(Providers provider, const std::string& message,
                                             const UserData& data, const std::string& email);
    static void SignedInFailedCallback(Providers provider, const std::string& message);
    static void SignedOutSuccessfullyCallback(const std::string& message);
    static void SignedOutFailedCallback(const std::string& message) { UserSignedOutFailed(message); }

    static Ref<Authentication> instance;

protected:
    void OnWake() override;
    void OnUpdate() override;

private:
    static bool IsAllDataSet();
    static Task<> AskWhetherWelcome();
    static void OnSilentSignIn(const SilentSignInData& data);

    static inline bool isInit = false;
};

}
