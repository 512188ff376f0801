#include "quillory/club/screens/signing_in/SignInWithThirdPartyButton.h"

#include "engine/objects/routines/Answer.h"
#include "quillory/club/accounts/Authentication.h"
#include "quillory/club/controls/buttons/Conditions.h"
#include "quillory/club/screens/WhileLoading.h"

namespace Quillory::Subscription::UI {

namespace {
const engine::Registered<SignInWithThirdPartyButton> registered{"SignInWithThirdPartyButton"};
}

void SignInWithThirdPartyButton::Fields(engine::FieldVisitor& field) {
    Component::Fields(field);
    field("googleSignInButton", googleSignInButton);
    field("appleSignInButton", appleSignInButton);
    field("amazonSignInButton", amazonSignInButton);
}

void SignInWithThirdPartyButton::OnEnable() {
    const bool isGoogle = IsAndroidCondition::GetValue();
    const bool isApple = IsIOSCondition::GetValue();
    const bool isAmazon = IsAmazonCondition::GetValue();
    if (!isGoogle && !isApple && !isAmazon) return;
    googleSignInButton->SetActive(isGoogle);
    appleSignInButton->SetActive(isApple);
    amazonSignInButton->SetActive(isAmazon);
}

/// True once it has ended, in whatever way.
Task<bool> SignInWithThirdPartyButton::Ending() {
    engine::Answer<> answer;
    const Callback<> ended = answer;
    const auto succeeded = Authentication::UserSignedInSuccessfully.Add(
        engine::Forever, [ended](const std::string&, const UserData&) { ended(); });
    const auto failed =
        Authentication::UserSignedInFailed.Add(engine::Forever, [ended](const std::string&) { ended(); });
    Authentication::SignIn();
    co_await answer;
    Authentication::UserSignedInSuccessfully.Remove(succeeded);
    Authentication::UserSignedInFailed.Remove(failed);
    co_return true;
}

Task<> SignInWithThirdPartyButton::SignIn() {
    const bool hasEnded = co_await WhileLoading(Ending());
    if (!hasEnded) Authentication::UserSignedInFailed("The phone's maker does not answer");
}

}
