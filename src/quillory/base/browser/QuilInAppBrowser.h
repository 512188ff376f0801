#pragma once
#include <optional>

#include "quillory/base/browser/IQuilInAppBrowser.h"
#include "quillory/Quillory.h"

namespace Quillory::IABrowser {

/// Shows pages of the web inside the game: one over the whole screen, and one in a part of it, for which a
/// `UIWebView` keeps the place. Main thread; there all events are raised.
///
/// Pages that are opened without options get those of the configuration as it is at that moment.
class QuilInAppBrowser : public IQuilInAppBrowserListener {
public:
    /// Made by the first who asks.
    static QuilInAppBrowser& instance();

    void OpenURL(const std::string& url, std::optional<DisplayOptions> options = {});
    /// One that comes with the app, by its path among the app's assets; a query may follow.
    void OpenLocalFile(const std::string& path, std::optional<DisplayOptions> options = {});
    void LoadHTML(const std::string& html, std::optional<DisplayOptions> options = {});
    void CloseBrowser() { browser->CloseBrowser(); }
    void ClearCache() { browser->ClearCache(); }
    void ExecuteJS(const std::string& script) { browser->ExecuteJS(script); }
    void SetDisplayOptions(DisplayOptions options) { browser->SetDisplayOptions(options); }
    bool IsInAppBrowserOpened() const { return browser->IsInAppBrowserOpened(); }

    /// The page in a part of the screen. Margins are pixels from the edges.
    void OpenSubviewUrl(const std::string& url);
    void OpenSubviewHtml(const std::string& html) { browser->OpenSubviewHtml(html); }
    void Show(int top, int bottom, int left, int right) { browser->ShowSubview(top, bottom, left, right); }
    void Resize(int top, int bottom, int left, int right) {
        browser->ResizeSubview(top, bottom, left, right);
    }
    /// Its page stays as it is.
    void Hide() { browser->HideSubView(false); }

    /// With a message that a page's script sent.
    Event<const std::string&> BrowserJSCallbackEvent;
    // With the page's address, then the error's text or the status code.
    Event<const std::string&> BrowserStartedLoadingEvent;
    Event<const std::string&> BrowserFinishedLoadingEvent;
    Event<const std::string&, const std::string&> BrowserFinishedLoadingWithErrorEvent;
    Event<const std::string&, const std::string&> BrowserHttpResponseEvent;
    /// The one over the whole screen, by whomever.
    Event<> BrowserClosedEvent;

private:
    QuilInAppBrowser();

    void OnBrowserJSCallback(std::string message) override;
    void OnBrowserFinishedLoading(std::string url) override;
    void OnBrowserStartedLoading(std::string url) override;
    void OnBrowserHttpResponse(std::string url, std::string status) override;
    void OnBrowserFinishedLoadingWithError(std::string url, std::string error) override;
    void OnBrowserClosed() override;

    std::unique_ptr<IQuilInAppBrowser> browser;
};

}
