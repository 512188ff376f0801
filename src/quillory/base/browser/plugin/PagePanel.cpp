/*
 * Shows a web page as the texture of a panel and passes size, touches, wheel and keys on to it.
 * OnUpdate does the regular part while there is a page: it compares the panel's state with what
 * the page was last told, and fetches the next picture at the end. A picture first becomes the
 * texture in `coming` and replaces the shown one when the graphics device has it. Keys and text
 * come as events instead and are passed on only while something is being typed.
 */
#include "quillory/base/browser/plugin/PagePanel.h"

#include "engine/drawing/GraphicsDevice.h"
#include "engine/drawing/Texture.h"
#include "engine/input/Touch.h"

using engine::Keyboard;
using engine::Touches;
using engine::vec2;

namespace BrowserPlugin {

namespace {
const engine::Registered<PagePanel> registered{"PagePanel"};
}

void PagePanel::Show(std::shared_ptr<WebPage> newPage) {
    page = std::move(newPage);
    fingers.clear();
    ForgetPicture();
}

void PagePanel::OnEnable() {
    RawImage::OnEnable();
    Listen(Keyboard::OnKey, &PagePanel::OnKey);
    Listen(Keyboard::OnText, &PagePanel::OnText);
}

void PagePanel::OnDisable() {
    RawImage::OnDisable();
    if (std::exchange(isTyping, false)) Keyboard::SetTyping(false);
    ForgetPicture();
    if (page) page->Hush();
}

void PagePanel::OnPause(bool paused) {
    if (paused && page) page->Hush();
    // Done on pausing and on resuming alike, so that the next update sends the size again even if
    // it is the same.
    size = {};
}

// The panel destroys both textures itself, the shown one and the one still coming.
void PagePanel::ForgetPicture() {
    if (engine::Texture* shown = GetTexture()) shown->Destroy();
    SetTexture(nullptr);
    if (coming) coming->Destroy();
    coming = nullptr;
    size = {};
}

void PagePanel::OnUpdate() {
    if (!page) return;
    FollowSize();
    FollowFingers();
    FollowTyping();
    page->FeelPulse();
    FollowPicture();
}

engine::Rectangle PagePanel::OnScreen() const {
    const auto corners = Object().WorldCorners();
    return {vec2(corners[0]), vec2(corners[2]) - vec2(corners[0])};
}

// The page counts y downwards from its top edge: with the top at 700, a pixel at 650 lies 50 down
// the page.
vec2 PagePanel::OnPage(vec2 pixel) const {
    const engine::Rectangle place = OnScreen();
    return {pixel.x - place.min.x, place.Max().y - pixel.y};
}

void PagePanel::FollowSize() {
    const engine::ivec2 newSize(glm::round(OnScreen().size));
    if (std::exchange(size, newSize) != newSize) page->SetSize(newSize);
}

void PagePanel::OnPointerDown(const engine::PointerEvent& event) {
    if (!page) return;
    fingers.push_back({event.finger, OnPage(event.position)});
    page->Touch(fingers);
}

void PagePanel::FollowFingers() {
    bool hasChanged = false;
    bool isCancelled = false;
    for (const engine::Touch& touch : Touches::Current()) {
        const auto finger = std::ranges::find(fingers, touch.finger, &WebPage::Finger::number);
        // OnPointerDown has already told the page of a finger that has just begun.
        if (finger == fingers.end() || touch.phase == engine::TouchPhase::Began) continue;
        finger->place = OnPage(touch.position);
        hasChanged |= touch.phase != engine::TouchPhase::Stationary;
        isCancelled |= touch.phase == engine::TouchPhase::Cancelled;
        // A finger that has gone is missing from the list, and that is how the page learns of it.
        if (touch.phase == engine::TouchPhase::Ended || touch.phase == engine::TouchPhase::Cancelled)
            fingers.erase(finger);
    }
    if (hasChanged) page->Touch(fingers, isCancelled);

    constexpr float PixelsOfLine = 100;
    // One step of the wheel counts as 100 pixels, with y turned round: (0, 1) becomes (0, -100).
    if (Touches::Wheel() != vec2(0) && OnScreen().Contains(Touches::Pointer()))
        page->TurnWheel(OnPage(Touches::Pointer()), Touches::Wheel() * vec2(PixelsOfLine, -PixelsOfLine));
}

void PagePanel::FollowTyping() {
    if (std::exchange(isTyping, page->IsTyping()) != isTyping) Keyboard::SetTyping(isTyping);
}

void PagePanel::OnKey(const engine::KeyPress& press) {
    if (page && isTyping) page->Press(press);
}

void PagePanel::OnText(const std::string& text) {
    if (page && isTyping) page->Type(text);
}

void PagePanel::Fill(engine::DrawList& list, engine::DrawState state, float pixelsPerUnit) {
    if (GetTexture()) RawImage::Fill(list, state, pixelsPerUnit);
}

void PagePanel::FollowPicture() {
    // No other picture is taken while one is on its way. The page keeps just its latest, so those
    // in between are dropped.
    if (!coming) {
        auto picture = page->TakePicture();
        if (!picture) return;
        coming = engine::Texture::FromPixels("page", picture->size, std::move(picture->rgba));
    }
    if (!engine::GraphicsDevice::Has(*coming)) return;
    if (engine::Texture* shown = GetTexture()) shown->Destroy();
    SetTexture(coming.Get());
    coming = nullptr;
}

}
