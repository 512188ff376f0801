#include "quillory/club/accounts/google/GoogleSignIn.h"

namespace Quillory {

namespace {
std::string client;
bool isSignedIn = false;
}

void GoogleSignIn::Configure(std::string webClientId) {
    client = std::move(webClientId);
}

Task<PhoneAccount::Proof> GoogleSignIn::SignIn() {
    if (client.empty()) co_return PhoneAccount::Proof{.error = "The app has no client id"};
    const PhoneAccount::Proof proof = co_await PhoneAccount::Prove("GoogleCode");
    isSignedIn = !proof.token.empty();
    co_return proof;
}

Task<PhoneAccount::Proof> GoogleSignIn::SignInSilently() {
    if (!isSignedIn) co_return PhoneAccount::Proof{.error = "Nobody is signed in with Google"};
    co_return co_await SignIn();
}

void GoogleSignIn::SignOut() {
    isSignedIn = false;
}

}
