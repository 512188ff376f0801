#include "quillory/base/browser/UIWebView.h"

#include "engine/drawing/Screen.h"
#include "engine/ui/Canvas.h"
#include "quillory/base/browser/QuilInAppBrowser.h"
#include "quillory/base/logging/QuilLogger.h"

using engine::vec2;

namespace Quillory::IABrowser {

namespace {
const engine::Registered<UIWebView> registered{"UIWebView"};
}

void UIWebView::SetLink(const std::string& url) {
    QuilInAppBrowser::instance().OpenSubviewUrl(url);
}

void UIWebView::SetHtml(const std::string& html) {
    QuilInAppBrowser::instance().OpenSubviewHtml(html);
}

void UIWebView::OnEnable() {
    if (currentInstance) {
        QuilLogger::LogWarning("Only one instance can be active at the time. Disabling latest...");
        return Object().SetActive(false);
    }
    currentInstance = this;
    Graphic::OnEnable();
    RecalculatePoints();
    auto& browser = QuilInAppBrowser::instance();
    browser.Show(static_cast<int>(maxCorner.y), static_cast<int>(minCorner.y), static_cast<int>(minCorner.x),
                 static_cast<int>(maxCorner.x));
    Listen(browser.BrowserJSCallbackEvent, &UIWebView::OnJSCallback);
}

void UIWebView::OnDisable() {
    Graphic::OnDisable();
    if (currentInstance.Get() != this) return;
    QuilInAppBrowser::instance().Hide();
    currentInstance = nullptr;
}

void UIWebView::Fill(engine::DrawList& list, engine::DrawState state, float pixelsPerUnit) {
    Graphic::Fill(list, state, pixelsPerUnit);
    if (currentInstance.Get() != this) return;
    RecalculatePoints();
    QuilInAppBrowser::instance().Resize(static_cast<int>(maxCorner.y), static_cast<int>(minCorner.y),
                                        static_cast<int>(minCorner.x), static_cast<int>(maxCorner.x));
}

void UIWebView::RecalculatePoints() {
    const engine::Canvas* canvas = FindCanvas();
    vec2 lowest(std::numeric_limits<float>::max());
    vec2 highest(std::numeric_limits<float>::lowest());
    for (const engine::vec3& corner : Object().WorldCorners()) {
        const vec2 pixel = canvas ? canvas->Root().WorldToScreen(corner) : vec2(corner);
        lowest = glm::min(lowest, pixel);
        highest = glm::max(highest, pixel);
    }
    minCorner = lowest;
    maxCorner = vec2(engine::Screen::Size()) - highest;
}

}
