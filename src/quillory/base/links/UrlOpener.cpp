#include "quillory/base/links/UrlOpener.h"

#include "engine/settings/Platform.h"
#include "engine/text/Uri.h"
#include "quillory/base/browser/QuilInAppBrowser.h"
#include "quillory/base/config/AppConfig.h"
#include "quillory/base/logging/QuilLogger.h"

using Quillory::IABrowser::QuilInAppBrowser;

namespace Quillory {

namespace {

constexpr std::string_view connectionErrors[] = {
    "net::ERR_INTERNET_DISCONNECTED",
    "net::ERR_NAME_NOT_RESOLVED",
    "net::ERR_CONNECTION_TIMED_OUT",
    "net::ERR_CONNECTION_ABORTED",
};

/// Once, however often pages are shown.
template <class... Args>
void Renew(Event<Args...>& event, void (*handler)(Args...)) {
    event.Remove(handler);
    event.Add(handler);
}

}

void UrlOpener::Show(const std::string& url) {
    if (std::exchange(state, true)) return;
    QuilInAppBrowser& browser = QuilInAppBrowser::instance();
    Renew(browser.BrowserFinishedLoadingWithErrorEvent, &OnBrowserFinishedLoadingWithError);
    Renew(browser.BrowserFinishedLoadingEvent, &OnBrowserFinishedLoading);
    Renew(browser.BrowserClosedEvent, &OnBrowserClosed);
    if (engine::Platform::IsOnline()) {
        browser.OpenURL(url);
    } else {
        browser.OpenLocalFile(GetNoWifiUrl(url), options_navigation_enabled);
    }
}

void UrlOpener::OnBrowserFinishedLoadingWithError(const std::string& url, const std::string& error) {
    QuilInAppBrowser& browser = QuilInAppBrowser::instance();
    if (!browser.IsInAppBrowserOpened()) return;  // a page in a part of the screen is none of ours
    if (std::ranges::find(connectionErrors, error) == std::end(connectionErrors)) return;
    browser.CloseBrowser();
    QuilLogger::Log("URL: " + url + "\n" + error);
    browser.OpenLocalFile(GetNoWifiUrl(url), options_navigation_enabled);
}

/// The page about the missing connection is watched until the one it leads to is there.
void UrlOpener::OnBrowserFinishedLoading(const std::string& url) {
    if (url.find("file:///") != url.npos) return;
    QuilInAppBrowser& browser = QuilInAppBrowser::instance();
    browser.BrowserFinishedLoadingWithErrorEvent.Remove(&OnBrowserFinishedLoadingWithError);
    browser.BrowserFinishedLoadingEvent.Remove(&OnBrowserFinishedLoading);
    const bool isAllowed = AppConfig::settings && AppConfig::settings->allow_webview_navigation;
    browser.SetDisplayOptions(isAllowed ? options_navigation_enabled : options_navigation_disabled);
}

void UrlOpener::OnBrowserClosed() {
    QuilInAppBrowser::instance().BrowserClosedEvent.Remove(&OnBrowserClosed);
    state = false;
}

std::string UrlOpener::GetNoWifiUrl(const std::string& redirectUrl) {
    return "PrivacyPolicy/PrivacyPolicyNoWifi.html?redirectUrl=" + engine::EscapeUriData(redirectUrl);
}

}
