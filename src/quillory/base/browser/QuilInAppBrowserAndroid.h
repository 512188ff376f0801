#pragma once
#include <memory>

#include "quillory/base/browser/IQuilInAppBrowser.h"

namespace engine {
class NativeObject;
}

namespace Quillory::IABrowser {

/// Calls the plug-in.
class QuilInAppBrowserAndroid : public IQuilInAppBrowser {
public:
    static constexpr const char* ANDROID_BRIDGE_CLASS = "com.quillory.inappbrowser.game.GameBridge";

    /// The listener outlives it.
    explicit QuilInAppBrowserAndroid(IQuilInAppBrowserListener& listener);

    void OpenURL(const std::string& url, DisplayOptions options) override;
    void OpenLocalFile(const std::string& path, DisplayOptions options) override;
    void LoadHTML(const std::string& html, DisplayOptions options) override;
    void CloseBrowser() override;
    void ExecuteJS(const std::string& script) override;
    void ClearCache() override;
    void SetDisplayOptions(DisplayOptions options) override;
    bool IsInAppBrowserOpened() override;

    void ShowSubview(int top, int bottom, int left, int right) override;
    void OpenSubviewUrl(const std::string& url) override;
    void OpenSubviewHtml(const std::string& html) override;
    void ResizeSubview(int top, int bottom, int left, int right) override;
    void HideSubView(bool clearCache) override;

private:
    std::shared_ptr<engine::NativeObject> bridge_class;
};

}
