#pragma once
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

    /// The server knows them by number.
    enum class Providers {
        NONE = 0,
        GOOGLE = 1,
        APPLE = 2,
        LOCAL_GOOGLE_PLAY = 3,
        LOCAL_APPLE = 4,
        AMAZON = 5,
        LOCAL_AMAZON = 6,
        EMAIL_PASS = 9
    };
    /// Tells the platform, not the way of signing in.
    static Providers GetCurrentAuthProvider();

    /// Empty until the phone has told it.
    static inline std::string DeviceID;
    /// Waits for as long as that takes.
    static Task<std::string> KnownDeviceID();

    // --- how the ways to sign in report back
    /// `email` is empty for accounts of the phone's maker.
    static void SignedInSuccessfullyCallback(const std::string& message, const UserData& data,
                                             const std::string& email);
    static void SignedInFailedCallback(Providers provider, const std::string& message);
    static void SignedOutSuccessfullyCallback(const std::string& message);
    static void SignedOutFailedCallback(const std::string& message) { UserSignedOutFailed(message); }

    static Ref<Authentication> instance;

protected:
    void OnWake() override;
    void OnUpdate() override;

private:
    static bool IsAllDataSet();
    static void OnSilentSignIn(const SilentSignInData& data);

    static inline bool isInit = false;
};

}
