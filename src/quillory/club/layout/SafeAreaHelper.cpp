#include "quillory/club/layout/SafeAreaHelper.h"

#include "engine/drawing/Screen.h"
#include "engine/time/Steps.h"
#include "engine/ui/Canvas.h"
#include "quillory/club/layout/Offsets.h"
#include "quillory/club/layout/ScreenShape.h"

using engine::Orientation;
using engine::Rectangle;
using engine::SceneObject;
using engine::Screen;
using engine::vec2;

namespace Quillory::Subscription::UI {

namespace {

const engine::Registered<SafeAreaHelper> registered{"SafeAreaHelper"};

Rectangle lastSafeArea;
Orientation lastScreenOrientation = Orientation::Undetermined;
std::vector<Ref<SceneObject>> safeAreaTransforms;

void CheckSafeArea() {
    const Rectangle area = Screen::SafeArea();
    const Orientation orientation = Screen::GetOrientation();
    if (area.min == lastSafeArea.min && area.size == lastSafeArea.size &&
        orientation == lastScreenOrientation)
        return;

    if (orientation != lastScreenOrientation && lastScreenOrientation != Orientation::Undetermined)
        SafeAreaHelper::OnScreenOrientationChanged();
    // Only now the layout, which says what sides count, has turned, too.
    for (const auto& rectangle : std::vector(safeAreaTransforms))
        if (rectangle) SafeAreaHelper::UpdateRectTransform(*rectangle);
    lastSafeArea = area;
    lastScreenOrientation = orientation;
    SafeAreaHelper::OnSafeAreaChanged();
}

const engine::AtStep watches{engine::Step::Notches, &CheckSafeArea};

}

vec2 SafeAreaHelper::OffsetMin() {
    const Rectangle area = Screen::SafeArea();
    return ScreenShape::PortraitMode() ? vec2(0, area.min.y) : vec2(area.min.x, 0);
}

vec2 SafeAreaHelper::OffsetMax() {
    const vec2 inset = Screen::SafeArea().Max() - vec2(Screen::Size());
    return ScreenShape::PortraitMode() ? vec2(0, inset.y) : vec2(inset.x, 0);
}

void SafeAreaHelper::UpdateRectTransform(SceneObject& rectangle) {
    const float unit = ToUnits(rectangle, 1);
    SetOffsets(rectangle, OffsetMin() * unit, OffsetMax() * unit);
}

float SafeAreaHelper::TopNotchSize() {
    if (!ScreenShape::PortraitMode() || Screen::GetOrientation() == Orientation::PortraitUpsideDown) return 0;
    return std::abs(Screen::SafeArea().Max().y - static_cast<float>(Screen::Size().y));
}

float SafeAreaHelper::BottomNotchSize() {
    if (!ScreenShape::PortraitMode() || Screen::GetOrientation() == Orientation::Portrait) return 0;
    return std::abs(Screen::SafeArea().min.y);
}

float SafeAreaHelper::LeftNotchSize() {
    if (ScreenShape::PortraitMode() || Screen::GetOrientation() == Orientation::LandscapeRight) return 0;
    return std::abs(Screen::SafeArea().min.x);
}

float SafeAreaHelper::RightNotchSize() {
    return 0;
}

float SafeAreaHelper::ToUnits(const SceneObject& element, float pixels) {
    const auto* canvas = element.FindInAncestors<engine::Canvas>();
    return canvas ? pixels / canvas->ScaleFactor() : pixels;
}

void SafeAreaHelper::OnEnable() {
    safeAreaTransforms.emplace_back(Object());
    UpdateRectTransform(Object());
}

void SafeAreaHelper::OnDisable() {
    std::erase_if(safeAreaTransforms,
                  [this](const auto& rectangle) { return !rectangle || rectangle == &Object(); });
}

}
