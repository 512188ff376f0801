#include "tessary/shared/ui/screen/CanvasHelper.h"

#include "engine/ui/Canvas.h"

using engine::Orientation;
using engine::Screen;

namespace Tessary::Shared::UI {

namespace {
const engine::Registered<CanvasHelper> registered{"CanvasHelper"};
const engine::Registered<CanvasHelperChild> registeredChild{"CanvasHelperChild"};

bool IsLandscape(Orientation orientation) {
    return orientation == Orientation::LandscapeLeft || orientation == Orientation::LandscapeRight;
}

bool AreSame(const engine::Rectangle& a, const engine::Rectangle& b) {
    return a.min == b.min && a.size == b.size;
}
}

void CanvasHelper::Fields(engine::FieldVisitor& field) {
    Component::Fields(field);
    field("safeAreaTransform", safeAreaTransform);
    field("forceAlignToRight", forceAlignToRight);
    field("alignToRightIfLeftOrientation", alignToRightIfLeftOrientation);
}

void CanvasHelper::OnWake() {
    helpers.emplace_back(this);
    canvas = Object().Get<engine::Canvas>();
    Listen(Screen::OnChanged, &CanvasHelper::OnScreenChanged);
    if (last) return;
    last = {Screen::GetOrientation(), Screen::Size(), Screen::SafeArea()};
    isLandscape = IsLandscape(last->orientation);
}

void CanvasHelper::OnStart() {
    ApplySafeArea();
}

void CanvasHelper::OnDestroy() {
    std::erase(helpers, Ref<CanvasHelper>(this));
}

void CanvasHelper::OnScreenChanged() {
    if (helpers.front() != this) return;
    if (Screen::GetOrientation() != last->orientation) {
        TakeOrientation();
        if (forceAlignToRight) TakeSafeArea();
    }
    if (!AreSame(Screen::SafeArea(), last->safeArea)) TakeSafeArea();
    if (Screen::Size() != last->resolution) TakeResolution();
}

void CanvasHelper::TakeOrientation() {
    last->orientation = Screen::GetOrientation();
    last->resolution = Screen::Size();
    isLandscape = IsLandscape(last->orientation);
    onOrientationChange();
}

void CanvasHelper::TakeSafeArea() {
    last->safeArea = Screen::SafeArea();
    const auto all = helpers;
    for (const Ref<CanvasHelper>& helper : all)
        if (helper) helper->ApplySafeArea();
}

void CanvasHelper::TakeResolution() {
    last->resolution = Screen::Size();
    isLandscape = last->resolution.x > last->resolution.y;
    onResolutionChange();
}

void CanvasHelper::ApplySafeArea() {
    if (!safeAreaTransform) return;
    const engine::Rectangle safe = Screen::SafeArea();
    const vec2 size = canvas->PixelRect().size;

    const Orientation orientation = Screen::GetOrientation();
    const bool reachesRight =
        forceAlignToRight && (orientation == Orientation::LandscapeLeft ||
                              (orientation == Orientation::LandscapeRight && !alignToRightIfLeftOrientation));
    const float extension = reachesRight ? static_cast<float>(Screen::Size().x) - safe.Max().x : 0;

    engine::RectPlacement placement = safeAreaTransform->Placement();
    placement.anchorMin = safe.min / size;
    placement.anchorMax = (safe.Max() + vec2(extension, 0)) / size;
    safeAreaTransform->SetPlacement(placement);
}

vec2 CanvasHelper::GetCanvasSize() {
    return helpers.empty() ? vec2(Screen::Size()) : helpers.front()->Object().LocalRect().size;
}

vec2 CanvasHelper::GetSafeAreaSize() {
    for (const Ref<CanvasHelper>& helper : helpers)
        if (helper->safeAreaTransform) return helper->safeAreaTransform->LocalRect().size;
    return GetCanvasSize();
}

// --- CanvasHelperChild -------------------------------------------------------------------------------------

void CanvasHelperChild::Fields(engine::FieldVisitor& field) {
    Component::Fields(field);
    field("canvasHelper", canvasHelper);
    field("alignToRight", alignToRight);
}

void CanvasHelperChild::OnStart() {
    UpdateSafeAreaAnchors();
}

void CanvasHelperChild::OnUpdate() {
    const engine::RectPlacement& area = canvasHelper->SafeAreaTransform()->Placement();
    if (!engine::AreSame(area.anchorMin, safeAreaAnchorMin) ||
        !engine::AreSame(area.anchorMax, safeAreaAnchorMax))
        UpdateSafeAreaAnchors();
}

void CanvasHelperChild::UpdateSafeAreaAnchors() {
    const engine::RectPlacement& area = canvasHelper->SafeAreaTransform()->Placement();
    safeAreaAnchorMin = area.anchorMin;
    safeAreaAnchorMax = area.anchorMax;
    TryAlign();
}

void CanvasHelperChild::TryAlign() {
    if (!alignToRight) return;
    const float canvasWidth = canvasHelper->Object().LocalRect().size.x;
    Object().SetAnchoredPosition(
        {canvasWidth * (1 - safeAreaAnchorMax.x), Object().Placement().anchoredPosition.y});
}

}
