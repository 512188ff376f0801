#pragma once
#include <memory>
#include <string>

#include "engine/authored/Fields.h"
#include "quillory/Quillory.h"

namespace engine {
class NativeObject;
}

namespace Quillory::Subscription::Amazon {

struct User {
    std::string email;
    std::string user_id;
    std::string user_name;
    void Fields(engine::FieldVisitor& field);
};

struct AuthorizationResult {
    std::string access_token;
    User user;
    void Fields(engine::FieldVisitor& field);
};

struct AuthCancellation {
    std::string description;
    void Fields(engine::FieldVisitor& field);
};

struct AuthError {
    std::string error_type;
    std::string error_category;
    std::string ToString() const { return "Type: " + error_type + ", Category: " + error_category; }
    void Fields(engine::FieldVisitor& field);
};

/// Reaches Amazon's login on the phone. A request is answered once; a new one takes the place of one that is
/// still under way.
class AmazonLoginBridge : public engine::Component {
public:
    /// Makes the bridge when there is none.
    static void Init();
    static void Login(Callback<const AuthorizationResult&> on_success,
                      Callback<const AuthCancellation&> on_cancel, Callback<const AuthError&> on_error);
    static void Logout(Action on_success, Callback<const AuthError&> on_error);

    // --- called by the native side, with JSON
    void OnAmazonLoginSuccess(const std::string& result);
    void OnAmazonLoginCancel(const std::string& cancellation);
    void OnAmazonLoginError(const std::string& error);
    void OnAmazonLogoutSuccess(const std::string& text);
    void OnAmazonLogoutError(const std::string& error);

    static constexpr const char* ANDROID_NATIVE_BRIDGE_CLASS = "com.quillory.amazon.AmazonLoginWrapper";

protected:
    void OnWake() override;

private:
    static AmazonLoginBridge& Instance();
    static void CallNative(const char* method);

    static Ref<AmazonLoginBridge> instance;
    std::shared_ptr<engine::NativeObject> nativeBridge;

    struct LoginCallbacks {
        Callback<const AuthorizationResult&> onSuccess;
        Callback<const AuthCancellation&> onCancel;
        Callback<const AuthError&> onError;
    };
    struct LogoutCallbacks {
        Action onSuccess;
        Callback<const AuthError&> onError;
    };
    LoginCallbacks login;
    LogoutCallbacks logout;
};

}
