#pragma once
#include "engine/ui/Graphic.h"
#include "quillory/Quillory.h"

namespace Quillory::IABrowser {

/// Keeps a place in the user interface over which the in-app browser's page lies. One at a time: a second one
/// switches itself off.
class UIWebView : public engine::Graphic {
public:
    /// With each message that the page's script sends.
    Event<const std::string&> OnJsValueReceived;

    void SetLink(const std::string& url);
    void SetHtml(const std::string& html);

protected:
    void OnEnable() override;
    void OnDisable() override;
    void Fill(engine::DrawList& list, engine::DrawState state, float pixelsPerUnit) override;

private:
    void RecalculatePoints();
    void OnJSCallback(const std::string& message) { OnJsValueReceived(message); }

    static inline Ref<UIWebView> currentInstance;
    // Pixels from the left and the lower, and from the right and the upper edge of the screen.
    engine::vec2 minCorner{0};
    engine::vec2 maxCorner{0};
};

}
