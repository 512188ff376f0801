#include "engine/authored/Record.h"
#include "engine/native/Native.h"
#include "quillory/club/accounts/amazon/AmazonLoginBridge.h"
#include "quillory/club/accounts/phone/PhoneAccount.h"

namespace Quillory::Subscription::Amazon {

namespace {

/// Stands for Amazon's login on a desktop, with the account of the device.
class AmazonLoginWrapper : public engine::NativeObject {
public:
    AmazonLoginWrapper() {
        Method("initWrapper", [this](std::shared_ptr<engine::NativeObject> /*context*/, std::string object) {
            listener = std::move(object);
        });
        Method("setLoginCallbackNames", [this](std::string success, std::string, std::string error) {
            onLogin = std::move(success);
            onLoginError = std::move(error);
        });
        Method("setLogoutCallbackNames",
               [this](std::string success, std::string) { onLogout = std::move(success); });
        Method("login", [this] { Login(listener, onLogin, onLoginError); });
        Method("logout", [this] { engine::Native::Send(listener, onLogout, ""); });
    }

private:
    static Task<> Login(std::string listener, std::string onLogin, std::string onLoginError) {
        const PhoneAccount::Proof proof = co_await PhoneAccount::Prove("Amazon");
        if (proof.token.empty()) {
            const AuthError error{"ERROR_NO_ACCOUNT", proof.error};
            engine::Native::Send(listener, onLoginError, engine::WriteRecord(error).Write());
        } else {
            const AuthorizationResult result{proof.token, {.email = proof.email}};
            engine::Native::Send(listener, onLogin, engine::WriteRecord(result).Write());
        }
    }

    std::string listener;
    std::string onLogin;
    std::string onLoginError;
    std::string onLogout;
};

const engine::RegisteredNative<AmazonLoginWrapper> registered{AmazonLoginBridge::ANDROID_NATIVE_BRIDGE_CLASS};

}

}
