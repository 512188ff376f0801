#include "quillory/base/devtools/performance/PerformanceMonitor.h"

#include "engine/drawing/Screen.h"
#include "engine/drawing/Texture.h"
#include "engine/input/Touch.h"
#include "engine/objects/Scenes.h"
#include "engine/text/Numbers.h"
#include "engine/time/Time.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/ClippingRect.h"
#include "engine/ui/Image.h"
#include "engine/ui/ImmediateInterface.h"
#include "quillory/base/device/TimeUtils.h"
#include "quillory/base/gui/GUIUtils.h"

using engine::Color;
using engine::SceneObject;
using engine::vec2;

namespace Quillory::PerformanceMonitor {

namespace {

const engine::Registered<PerformanceMonitor> registered{"PerformanceMonitor"};

constexpr Color BackgroundColor{0, 0, 0, 0.2f};
constexpr Color ColumnColor{0, 1, 0, 1};
/// The columns are drawn much too high, and shown flat.
constexpr float Flatness = 0.15f;

}

void PerformanceMonitor::Fields(engine::FieldVisitor& field) {
    Component::Fields(field);
    field("maxDeltaTime", maxDeltaTime);
    field("fpsUpdateRate", fpsUpdateRate);
    field("maxMsCount", maxMsCount);
}

void PerformanceMonitor::OnStart() {
    if (created) return;
    if (engine::Scenes::FindAll<PerformanceMonitor>().size() < 2) {
        SceneObject& overlay = SceneObject::Create("PerformanceMonitorCanvas");
        overlay.SetPersistent();
        auto& canvas = overlay.Add<engine::Canvas>();
        canvas.SetOrder(2500);
        auto& monitor = overlay.Add<PerformanceMonitor>();
        monitor.created = true;
        monitor.MakeImages();
    }
    SceneObject::Destroy(*this);
}

void PerformanceMonitor::MakeImages() {
    const vec2 screen(engine::Screen::Size());
    const auto length = static_cast<float>(maxMsCount);
    SceneObject& mask = SceneObject::Create("Mask", &Object());
    mask.SetPlacement({.anchorMin = vec2(0),
                       .anchorMax = vec2(0),
                       .anchoredPosition = screen * 0.025f + vec2(length * 0.5f, length / 4),
                       .sizeDelta = {length, 2 * length}});
    mask.SetLocalScale({1, Flatness, 1});
    rectMask2D = mask.Add<engine::ClippingRect>();

    const engine::ivec2 size(maxMsCount, 2 * maxMsCount);
    std::vector<std::uint8_t> pixels(static_cast<std::size_t>(size.x) * static_cast<std::size_t>(size.y) * 4);
    for (std::size_t i = 3; i < pixels.size(); i += 4)
        pixels[i] = static_cast<std::uint8_t>(BackgroundColor.a * 255);
    for (std::size_t i = 0; i < halves.size(); ++i) {
        SceneObject& object = SceneObject::Create("RawImage", &mask);
        object.SetPlacement(
            {.anchoredPosition = {length * static_cast<float>(i), 0}, .sizeDelta = vec2(size)});
        halves[i].texture =
            engine::Texture::FromPixels("frame times", size, pixels, engine::Texture::Filter::Sharp);
        halves[i].image = object.Add<engine::RawImage>();
        halves[i].image->SetTexture(halves[i].texture.Get());
        halves[i].image->catchesTouches = false;
    }
    Listen(engine::ImmediateInterface::OnDraw, [this] { DrawLabel(); });
}

void PerformanceMonitor::OnUpdate() {
    if (!created) return;
    CountFrame();
    DrawColumn();
    FollowTouch();
    Scroll();
}

void PerformanceMonitor::CountFrame() {
    const float length = 1 / fpsUpdateRate;
    ++frameCount;
    deltaTime += TimeUtils::capped_unscaled_delta_time();
    if (deltaTime <= length) return;
    fps = static_cast<float>(frameCount) / deltaTime;
    deltaTime -= length;
    frameCount = 0;
}

void PerformanceMonitor::DrawColumn() {
    engine::Texture& texture = *halves[current].texture;
    const int height = texture.Size().y;
    const int bar =
        engine::WholeNumber(engine::Time::UnscaledDelta() * static_cast<float>(height) / maxDeltaTime);
    for (int y = 0; y < height; ++y)
        texture.SetPixel({msCount, height - 1 - y}, y <= bar ? ColumnColor : BackgroundColor);
    texture.Upload();
    if (++msCount < maxMsCount) return;
    msCount = 0;
    current = 1 - current;
}

void PerformanceMonitor::FollowTouch() {
    const auto touches = engine::Touches::Current();
    if (touches.empty() || touches.front().phase != engine::TouchPhase::Began) return;
    const vec2 share = touches.front().position / vec2(engine::Screen::Size());
    if (share.x <= 0.12f && share.y >= 0.935f)
        rectMask2D->Object().SetActive(!rectMask2D->Object().IsActive());
}

void PerformanceMonitor::Scroll() {
    const auto length = static_cast<float>(maxMsCount);
    for (const Half& half : halves) {
        SceneObject& object = half.image->Object();
        vec2 place = object.Placement().anchoredPosition - vec2(1, 0);
        if (place.x <= -length) place = {length, 0};
        object.SetAnchoredPosition(place);
    }
}

void PerformanceMonitor::DrawLabel() const {
    const engine::ivec2 screen = engine::Screen::Size();
    const GUIStyle style{.font_size = static_cast<float>(2 * screen.y / 30), .text_color = {0, 0, 0.5f, 1}};
    GUIUtils::Label({{0, 0}, {static_cast<float>(screen.x), static_cast<float>(screen.y / 50)}},
                    engine::NumberText(fps, engine::Decimals::Exactly(1)) + " fps", style);
}

}
