#pragma once
#include <string>

#include "quillory/base/browser/DisplayOptions.h"

namespace Quillory::IABrowser {

/// What the native browser can do. Margins are pixels from the edges of the screen.
class IQuilInAppBrowser {
public:
    virtual ~IQuilInAppBrowser() = default;

    virtual void OpenURL(const std::string& url, DisplayOptions options) = 0;
    /// One that comes with the app, by its path among the app's assets.
    virtual void OpenLocalFile(const std::string& path, DisplayOptions options) = 0;
    virtual void LoadHTML(const std::string& html, DisplayOptions options) = 0;
    virtual void CloseBrowser() = 0;
    /// In the page that is open.
    virtual void ExecuteJS(const std::string& script) = 0;
    virtual void ClearCache() = 0;
    virtual void SetDisplayOptions(DisplayOptions options) = 0;
    virtual bool IsInAppBrowserOpened() = 0;

    // A page in a part of the screen
    virtual void ShowSubview(int top, int bottom, int left, int right) = 0;
    virtual void OpenSubviewUrl(const std::string& url) = 0;
    virtual void OpenSubviewHtml(const std::string& html) = 0;
    virtual void ResizeSubview(int top, int bottom, int left, int right) = 0;
    virtual void HideSubView(bool clearCache) = 0;
};

/// Hears of the pages, on the native browser's own thread.
class IQuilInAppBrowserListener {
public:
    virtual ~IQuilInAppBrowserListener() = default;

    /// The page's script sent a message.
    virtual void OnBrowserJSCallback(std::string message) = 0;
    virtual void OnBrowserFinishedLoading(std::string url) = 0;
    virtual void OnBrowserStartedLoading(std::string url) = 0;
    virtual void OnBrowserHttpResponse(std::string url, std::string status) = 0;
    /// With an error such as "net::ERR_INTERNET_DISCONNECTED".
    virtual void OnBrowserFinishedLoadingWithError(std::string url, std::string error) = 0;
    virtual void OnBrowserClosed() = 0;
};

}
