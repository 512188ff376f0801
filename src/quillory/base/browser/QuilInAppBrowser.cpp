#include "quillory/base/browser/QuilInAppBrowser.h"

#include "engine/time/Threads.h"
#include "quillory/base/browser/QuilInAppBrowserAndroid.h"
#include "quillory/base/config/AppConfig.h"
#include "quillory/base/logging/QuilLogger.h"

namespace Quillory::IABrowser {

namespace {

/// On the main thread, in the order in which the native browser tells it.
template <class... Texts>
void Raise(const Event<const Texts&...>& event, Texts... texts) {
    engine::Post([&event, ... texts = std::move(texts)] { event(texts...); });
}

}

DisplayOptions DisplayOptions::GetDefaultOptions() {
    return {.navigation_enabled = AppConfig::settings && AppConfig::settings->allow_webview_navigation};
}

QuilInAppBrowser& QuilInAppBrowser::instance() {
    static QuilInAppBrowser browser;
    return browser;
}

QuilInAppBrowser::QuilInAppBrowser() : browser(std::make_unique<QuilInAppBrowserAndroid>(*this)) {}

void QuilInAppBrowser::OpenURL(const std::string& url, std::optional<DisplayOptions> options) {
    browser->OpenURL(url, options ? *options : DisplayOptions::GetDefaultOptions());
}

void QuilInAppBrowser::OpenLocalFile(const std::string& path, std::optional<DisplayOptions> options) {
    browser->OpenLocalFile(path, options ? *options : DisplayOptions::GetDefaultOptions());
}

void QuilInAppBrowser::LoadHTML(const std::string& html, std::optional<DisplayOptions> options) {
    browser->LoadHTML(html, options ? *options : DisplayOptions::GetDefaultOptions());
}

void QuilInAppBrowser::OpenSubviewUrl(const std::string& url) {
    QuilLogger::Log(url);
    browser->OpenSubviewUrl(url);
}

void QuilInAppBrowser::OnBrowserJSCallback(std::string message) {
    Raise(BrowserJSCallbackEvent, std::move(message));
}

void QuilInAppBrowser::OnBrowserFinishedLoading(std::string url) {
    Raise(BrowserFinishedLoadingEvent, std::move(url));
}

void QuilInAppBrowser::OnBrowserStartedLoading(std::string url) {
    Raise(BrowserStartedLoadingEvent, std::move(url));
}

void QuilInAppBrowser::OnBrowserHttpResponse(std::string url, std::string status) {
    Raise(BrowserHttpResponseEvent, std::move(url), std::move(status));
}

void QuilInAppBrowser::OnBrowserFinishedLoadingWithError(std::string url, std::string error) {
    Raise(BrowserFinishedLoadingWithErrorEvent, std::move(url), std::move(error));
}

void QuilInAppBrowser::OnBrowserClosed() {
    Raise(BrowserClosedEvent);
}

}
