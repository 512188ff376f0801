#include "tessary/shared/ui/panels/UIScrollRectContentScaler.h"

#include <algorithm>

#include "engine/drawing/Screen.h"
#include "engine/ui/Canvas.h"
#include "tessary/shared/maths/RectTransformExtensions.h"
#include "tessary/shared/ui/screen/AspectChangeListener.h"

namespace Tessary::Shared::UI {

namespace {
const engine::Registered<UIScrollRectContentScaler> registered{"UIScrollRectContentScaler"};
}

void UIScrollRectContentScaler::Fields(engine::FieldVisitor& field) {
    Component::Fields(field);
    field("rectTransform", rectTransform);
    field("canvasRectTransform", canvasRectTransform);
    field("safeAreaRectTransform", safeAreaRectTransform);
    field("targetAspect", targetAspect);
    field("defaultPosition", defaultPosition);
    field("defaultHorizontalSize", defaultHorizontalSize);
    field("leftAnchor", leftAnchor);
    field("rightAnchor", rightAnchor);
    field("clampScale", clampScale);
    field("maxScaleMultiplier", maxScaleMultiplier);
    field("updateAnotherObject", updateAnotherObject);
    field("anotherObject", anotherObject);
    field("defaultTopAnchor", defaultTopAnchor);
}

void UIScrollRectContentScaler::TryInitialize() {
    if (std::exchange(isInitialized, true)) return;
    if (!rectTransform) rectTransform = Object();
    if (!canvasRectTransform) canvasRectTransform = Object().FindInAncestors<engine::Canvas>()->Object();
}

void UIScrollRectContentScaler::OnEnable() {
    TryInitialize();
    UpdateRectWithDelay(engine::Screen::Aspect());
    Listen(AspectChangeListener::OnAspectValueChanged, &UIScrollRectContentScaler::UpdateRectWithDelay);
}

void UIScrollRectContentScaler::OnFocus(bool focused) {
    if (focused) UpdateRect(engine::Screen::Aspect());
}

void UIScrollRectContentScaler::OnPause(bool paused) {
    if (!paused) UpdateRect(engine::Screen::Aspect());
}

void UIScrollRectContentScaler::UpdateRectWithDelay(float newAspect) {
    StopAllRoutines();
    Run([this, newAspect]() -> Routine {
        co_await engine::NextFrame;
        UpdateRect(newAspect);
    });
}

void UIScrollRectContentScaler::UpdateRect(float newAspect) {
    if (!rectTransform || newAspect == aspect) return;
    aspect = newAspect;
    if (aspect < targetAspect) {
        FitBetweenMargins();
    } else {
        rectTransform->SetAnchoredPosition(defaultPosition);
        rectTransform->SetLocalScale(1);
    }
    if (updateAnotherObject)
        RectTransformExtensions::SetTop(*anotherObject, rectTransform->LocalScale().y * defaultTopAnchor);
}

void UIScrollRectContentScaler::FitBetweenMargins() {
    float half = canvasRectTransform->LocalRect().size.x / 2;
    if (safeAreaRectTransform) {
        const engine::RectPlacement& area = safeAreaRectTransform->Placement();
        half *= area.anchorMax.x - area.anchorMin.x;
    }
    const float left = half - leftAnchor;
    const float right = half - rightAnchor;
    float scale = (left + right) / defaultHorizontalSize;
    if (clampScale) scale = std::clamp(scale, 0.0f, maxScaleMultiplier);
    rectTransform->SetAnchoredPosition({(right - left) / 2, defaultPosition.y});
    rectTransform->SetLocalScale(scale);
}

}
