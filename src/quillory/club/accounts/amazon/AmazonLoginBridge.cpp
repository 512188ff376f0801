#include "quillory/club/accounts/amazon/AmazonLoginBridge.h"

#include "engine/native/Native.h"
#include "quillory/base/logging/QuilLogger.h"
#include "quillory/club/accounts/server/Request.h"

namespace Quillory::Subscription::Amazon {

namespace {

const engine::Registered<AmazonLoginBridge> registered{
    engine::Registered<AmazonLoginBridge>("AmazonLoginBridge")
        .Calls("OnAmazonLoginSuccess", &AmazonLoginBridge::OnAmazonLoginSuccess)
        .Calls("OnAmazonLoginCancel", &AmazonLoginBridge::OnAmazonLoginCancel)
        .Calls("OnAmazonLoginError", &AmazonLoginBridge::OnAmazonLoginError)
        .Calls("OnAmazonLogoutSuccess", &AmazonLoginBridge::OnAmazonLogoutSuccess)
        .Calls("OnAmazonLogoutError", &AmazonLoginBridge::OnAmazonLogoutError)};

/// Whoever asked hears also of an answer that cannot be read.
template <class T>
T Read(const std::string& json) {
    return Request::Read<T>(json).value_or(T());
}

}

Ref<AmazonLoginBridge> AmazonLoginBridge::instance;

void AmazonLoginBridge::OnWake() {
    if (instance) return engine::SceneObject::Destroy(*this);
    instance = this;
    Object().SetParent(nullptr);
    Object().SetPersistent();
}

AmazonLoginBridge& AmazonLoginBridge::Instance() {
    if (!instance) engine::SceneObject::Create("AmazonLoginBridge").Add<AmazonLoginBridge>();
    return *instance;
}

void AmazonLoginBridge::Init() {
    AmazonLoginBridge& bridge = Instance();
    if (bridge.nativeBridge) return;
    using Object = std::shared_ptr<engine::NativeObject>;
    const auto activity = engine::Native::Class("engine.Player")->Get<Object>("currentActivity");
    const auto context = activity->Call<Object>("getApplicationContext");
    const Object native = engine::Native::Class(ANDROID_NATIVE_BRIDGE_CLASS);
    native->Call("initWrapper", context, bridge.Object().name);
    native->Call("setLoginCallbackNames", "OnAmazonLoginSuccess", "OnAmazonLoginCancel",
                 "OnAmazonLoginError");
    native->Call("setLogoutCallbackNames", "OnAmazonLogoutSuccess", "OnAmazonLogoutError");
    bridge.nativeBridge = native;
}

void AmazonLoginBridge::CallNative(const char* method) {
    try {
        instance->nativeBridge->Call(method);
    } catch (const std::exception& error) {
        QuilLogger::LogError(error.what());
    }
}

void AmazonLoginBridge::Login(Callback<const AuthorizationResult&> on_success,
                              Callback<const AuthCancellation&> on_cancel,
                              Callback<const AuthError&> on_error) {
    Init();
    instance->login = {on_success, on_cancel, on_error};
    CallNative("login");
}

void AmazonLoginBridge::Logout(Action on_success, Callback<const AuthError&> on_error) {
    Init();
    instance->logout = {on_success, on_error};
    CallNative("logout");
}

void AmazonLoginBridge::OnAmazonLoginSuccess(const std::string& result) {
    std::exchange(login, {}).onSuccess(Read<AuthorizationResult>(result));
}

void AmazonLoginBridge::OnAmazonLoginCancel(const std::string& cancellation) {
    std::exchange(login, {}).onCancel(Read<AuthCancellation>(cancellation));
}

void AmazonLoginBridge::OnAmazonLoginError(const std::string& error) {
    std::exchange(login, {}).onError(Read<AuthError>(error));
}

void AmazonLoginBridge::OnAmazonLogoutSuccess(const std::string&) {
    std::exchange(logout, {}).onSuccess();
}

void AmazonLoginBridge::OnAmazonLogoutError(const std::string& error) {
    std::exchange(logout, {}).onError(Read<AuthError>(error));
}

void User::Fields(engine::FieldVisitor& field) {
    field("email", email);
    field("user_id", user_id);
    field("user_name", user_name);
}

void AuthorizationResult::Fields(engine::FieldVisitor& field) {
    field("access_token", access_token);
    field("user", user);
}

void AuthCancellation::Fields(engine::FieldVisitor& field) {
    field("description", description);
}

void AuthError::Fields(engine::FieldVisitor& field) {
    field("error_type", error_type);
    field("error_category", error_category);
}

}
