#include "quillory/base/browser/QuilInAppBrowserAndroid.h"

#include "engine/native/Native.h"

using engine::Native;
using engine::NativeObject;
using engine::NativeProxy;

namespace Quillory::IABrowser {

namespace {

constexpr const char* LISTENER_INTERFACE = "com.quillory.inappbrowser.game.IQuilBrowserEventListener";

std::shared_ptr<NativeObject> MakeListenerProxy(IQuilInAppBrowserListener& listener) {
    return std::make_shared<NativeProxy>(
        LISTENER_INTERFACE,  //
        "onBrowserJSCallback", [&](std::string message) { listener.OnBrowserJSCallback(message); },
        "onBrowserFinishedLoading", [&](std::string url) { listener.OnBrowserFinishedLoading(url); },
        "onBrowserStartedLoading", [&](std::string url) { listener.OnBrowserStartedLoading(url); },
        "onBrowserHttpResponse",
        [&](std::string url, std::string status) { listener.OnBrowserHttpResponse(url, status); },
        "onBrowserFinishedLoadingWithError",
        [&](std::string url, std::string error) { listener.OnBrowserFinishedLoadingWithError(url, error); },
        "onBrowserClosed", [&] { listener.OnBrowserClosed(); });
}

std::shared_ptr<NativeObject> ToNative(DisplayOptions options) {
    const auto object = Native::New("com.quillory.inappbrowser.data.DisplayOptions");
    object->Set("navigation_enabled", options.navigation_enabled);
    object->Set("input_html_tags_enabled", options.input_html_tags_enabled);
    return object;
}

}

QuilInAppBrowserAndroid::QuilInAppBrowserAndroid(IQuilInAppBrowserListener& listener)
    : bridge_class(Native::Class(ANDROID_BRIDGE_CLASS)) {
    bridge_class->Call("setDelegate", MakeListenerProxy(listener));
    bridge_class->Call("setActivity",
                       Native::Class("engine.Player")->Get<std::shared_ptr<NativeObject>>("currentActivity"));
}

void QuilInAppBrowserAndroid::OpenURL(const std::string& url, DisplayOptions options) {
    bridge_class->Call("openURL", url, ToNative(options));
}

void QuilInAppBrowserAndroid::OpenLocalFile(const std::string& path, DisplayOptions options) {
    OpenURL("file:///android_asset/" + path, options);
}

void QuilInAppBrowserAndroid::LoadHTML(const std::string& html, DisplayOptions options) {
    bridge_class->Call("loadHTML", html, ToNative(options));
}

void QuilInAppBrowserAndroid::CloseBrowser() {
    bridge_class->Call("closeBrowser");
}

void QuilInAppBrowserAndroid::ExecuteJS(const std::string& script) {
    bridge_class->Call("executeJS", script);
}

void QuilInAppBrowserAndroid::ClearCache() {
    bridge_class->Call("clearCache");
}

void QuilInAppBrowserAndroid::SetDisplayOptions(DisplayOptions options) {
    bridge_class->Call("setDisplayOptions", ToNative(options));
}

bool QuilInAppBrowserAndroid::IsInAppBrowserOpened() {
    return bridge_class->Call<bool>("isInAppBrowserOpened");
}

void QuilInAppBrowserAndroid::ShowSubview(int top, int bottom, int left, int right) {
    bridge_class->Call("showSubview", top, bottom, left, right);
}

void QuilInAppBrowserAndroid::OpenSubviewUrl(const std::string& url) {
    bridge_class->Call("loadSubviewUrl", url);
}

void QuilInAppBrowserAndroid::OpenSubviewHtml(const std::string& html) {
    bridge_class->Call("loadSubviewHtml", html);
}

void QuilInAppBrowserAndroid::ResizeSubview(int top, int bottom, int left, int right) {
    bridge_class->Call("resizeSubview", top, bottom, left, right);
}

void QuilInAppBrowserAndroid::HideSubView(bool clearCache) {
    bridge_class->Call("hideSubview", clearCache);
}

}
