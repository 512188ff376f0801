#pragma once
#include <vector>

#include "engine/ui/Image.h"
#include "engine/ui/pointer/PointerEvents.h"
#include "quillory/base/browser/plugin/WebPage.h"

namespace BrowserPlugin {

/// Shows a page in its rectangle, on a canvas over the screen, and hands it fingers, wheel and keys.
class PagePanel : public engine::RawImage, public engine::IPointerDown {
public:
    engine::Event<> OnGameEnds;

    /// From its next picture on.
    void Show(std::shared_ptr<WebPage> newPage);
    bool HasPicture() const { return GetTexture() != nullptr; }

    void OnPointerDown(const engine::PointerEvent& event) override;

protected:
    void OnEnable() override;
    void OnDisable() override;
    void OnUpdate() override;
    void OnPause(bool paused) override;
    void OnQuit() override { OnGameEnds(); }
    /// What lies below shows until there is a picture.
    void Fill(engine::DrawList& list, engine::DrawState state, float pixelsPerUnit) override;

private:
    engine::Rectangle OnScreen() const;
    /// From the upper left of the page.
    engine::vec2 OnPage(engine::vec2 pixel) const;
    void FollowSize();
    void FollowFingers();
    void FollowTyping();
    void FollowPicture();
    void ForgetPicture();
    void OnKey(const engine::KeyPress& press);
    void OnText(const std::string& text);

    std::shared_ptr<WebPage> page;
    /// Its next picture, on its way to the graphics device. The one before shows until it is there.
    engine::Ref<engine::Texture> coming;
    /// As the page knows it, nothing when it has to send a picture again.
    engine::ivec2 size{0};
    /// Those that came down here.
    std::vector<WebPage::Finger> fingers;
    bool isTyping = false;
};

}
