#include "quillory/club/layout/ScreenShape.h"

#include <algorithm>

#include "engine/drawing/Screen.h"

using engine::vec2;

namespace Quillory::Subscription {

bool ScreenShape::UpdateOrientationPlacement() {
    const vec2 screen(engine::Screen::Size());
    const bool isPortrait = screen.x < screen.y;
    const float aspect = std::max(screen.x, screen.y) / std::min(screen.x, screen.y);
    const bool isTablet = aspect <= TABLET_THRESHOLD_ASPECT;
    const bool hasChanged = isPortrait != portraitMode || isTablet != tabletMode;
    portraitMode = isPortrait;
    tabletMode = isTablet;
    return hasChanged;
}

float ScreenShape::ScreenAspectRatio() {
    const vec2 screen(engine::Screen::Size());
    return portraitMode ? screen.y / screen.x : screen.x / screen.y;
}

vec2 ScreenShape::GetDynamicSize(vec2 narrow, vec2 wide) {
    constexpr float RANGE = WIDEST_SUPPORTED_ASPECT - NARROWEST_SUPPORTED_ASPECT;
    const float squareness = std::clamp((WIDEST_SUPPORTED_ASPECT - ScreenAspectRatio()) / RANGE, 0.0f, 1.0f);
    return portraitMode ? engine::Mix(narrow, wide, squareness) : engine::Mix(wide, narrow, squareness);
}

float ScreenShape::GetDynamicSize(float narrow, float wide) {
    return GetDynamicSize(vec2(narrow), vec2(wide)).x;
}

}
