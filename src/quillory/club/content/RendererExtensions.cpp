#include "quillory/club/content/RendererExtensions.h"

#include <algorithm>

#include "engine/drawing/Screen.h"

namespace Quillory::Subscription::UI {

int RendererExtensions::CountCornersVisibleFrom(const engine::SceneObject& element) {
    const engine::vec2 screen(engine::Screen::Size());
    return static_cast<int>(std::ranges::count_if(element.WorldCorners(), [&](engine::vec3 corner) {
        return corner.x >= 0 && corner.x < screen.x && corner.y >= 0 && corner.y < screen.y;
    }));
}

bool RendererExtensions::IsFullyVisible(const engine::SceneObject& element) {
    return element.IsActive() && CountCornersVisibleFrom(element) == 4;
}

bool RendererExtensions::IsPartiallyVisible(const engine::SceneObject& element) {
    return element.IsActive() && CountCornersVisibleFrom(element) > 0;
}

}
