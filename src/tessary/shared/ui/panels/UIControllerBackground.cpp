#include "tessary/shared/ui/panels/UIControllerBackground.h"

#include <algorithm>

#include "engine/ui/Canvas.h"
#include "engine/ui/Image.h"
#include "tessary/shared/ui/screen/AspectChangeListener.h"

using engine::Tween;

namespace Tessary::Shared::UI {

namespace {
const engine::Registered<UIControllerBackground> registered{"UIControllerBackground"};
}

void UIControllerBackground::Fields(engine::FieldVisitor& field) {
    Component::Fields(field);
    field("backroundImageList", backroundImageList);
    field("scrollableBackgroundRect", scrollableBackgroundRect);
    field("canvasRect", canvasRect);
}

void UIControllerBackground::OnEnable() {
    Listen(AspectChangeListener::OnAspectChanged,
           &UIControllerBackground::TryUpdateScrollableBackgroundHeight);
}

void UIControllerBackground::TryInitialize() {
    if (std::exchange(isInitialized, true)) return;
    for (const auto& image : backroundImageList) initImageColorList.push_back(image->GetColor());

    canScroll = static_cast<bool>(scrollableBackgroundRect);
    if (!canScroll) return;
    height = scrollableBackgroundHeight = scrollableBackgroundRect->LocalRect().size.y;
    if (!canvasRect) canvasRect = Object().FindInAncestors<engine::Canvas>()->Object();
}

void UIControllerBackground::Show(float time, Action callback) {
    LeanAlpha(1, time, std::move(callback));
}

void UIControllerBackground::Hide(float time, Action callback) {
    LeanAlpha(0, time, std::move(callback));
}

void UIControllerBackground::LeanAlpha(float targetAlpha, float time, Action callback) {
    alphaTweenId.Cancel();
    if (time > 0) {
        alphaTweenId =
            Tween::Value<float>(this, alpha, targetAlpha, time, {this, &UIControllerBackground::SetAlpha},
                                {.onEnd = std::move(callback)});
    } else {
        SetAlpha(targetAlpha);
        callback();
    }
}

void UIControllerBackground::SetAlpha(float newAlpha) {
    alpha = newAlpha;
    for (std::size_t i = 0; i < initImageColorList.size(); ++i) {
        const engine::Color& color = initImageColorList[i];
        backroundImageList[i]->SetColor(color.WithAlpha(color.a * alpha));
    }
}

void UIControllerBackground::TrySetScrollFraction(float fraction) {
    if (canScroll) SetScrollFraction(std::clamp(fraction, 0.0f, 1.0f));
}

void UIControllerBackground::SetScrollFraction(float fraction) {
    scrollFraction = fraction;
    const float half = scrollableBackgroundHeight / 2;
    const float canvasHeight = canvasRect->LocalRect().size.y;
    scrollableBackgroundRect->SetAnchoredPosition({scrollableBackgroundRect->Placement().anchoredPosition.x,
                                                   std::min(-half * fraction, half - canvasHeight)});
}

void UIControllerBackground::SetBackgroundHeight(float newHeight) {
    if (!canScroll) return;
    height = newHeight;
    scrollableBackgroundHeight = std::max(height, canvasRect->LocalRect().size.y);
    scrollableBackgroundRect->SetRectSize(
        {scrollableBackgroundRect->LocalRect().size.x, scrollableBackgroundHeight});
    SetScrollFraction(scrollFraction);
}

void UIControllerBackground::TryUpdateScrollableBackgroundHeight() {
    if (isInitialized) SetBackgroundHeight(height);
}

}
