#pragma once
#include <string>

#include "quillory/club/popups/SubscriptionPopup.h"

namespace Quillory::Subscription::Popups {

/// An account waits for the letter to be answered that confirms its address. What it takes to sign in then
/// is kept only here, in memory.
class RegistrationPopup : public SubscriptionPopup {
public:
    void SetEmailPassword(std::string newEmail, std::string newPassword);

    /// The parent says that the letter is answered: signs in.
    void OnClickContinue() { Continuing(); }
    void OnClickResendCode();

protected:
    virtual void SignedIn(bool isSignedIn) = 0;

    std::string email;
    std::string password;

private:
    Task<> Continuing();
};

/// The account is made.
class SuccessfulRegistrationPopup : public RegistrationPopup {
public:
    static SuccessfulRegistrationPopup& Open(std::string email, std::string password);

protected:
    void SignedIn(bool isSignedIn) override;
};

/// The letter is not answered yet.
class FailedRegistrationPopup : public RegistrationPopup {
public:
    static FailedRegistrationPopup& Open(std::string email, std::string password);

protected:
    void SignedIn(bool isSignedIn) override;
};

}
