#pragma once
#include <string>

#include "quillory/base/browser/DisplayOptions.h"

namespace Quillory {

/// Shows a page of the web over the game, or the app's own page about the missing connection, from which the
/// reader gets on once there is one. One at a time: nothing happens while another is open.
class UrlOpener {
public:
    static void Show(const std::string& url);

private:
    static void OnBrowserFinishedLoadingWithError(const std::string& url, const std::string& error);
    static void OnBrowserFinishedLoading(const std::string& url);
    static void OnBrowserClosed();
    static std::string GetNoWifiUrl(const std::string& redirectUrl);

    static inline bool state = false;
    static constexpr IABrowser::DisplayOptions options_navigation_enabled{.navigation_enabled = true};
    static constexpr IABrowser::DisplayOptions options_navigation_disabled{};
};

}
