#include "tessary/shared/ui/panels/UIPanel.h"

#include <algorithm>

#include "engine/ui/Canvas.h"
#include "tessary/shared/animation/AnimationsHelper.h"
#include "tessary/shared/ui/screen/AspectChangeListener.h"

using engine::Ease;
using engine::Tween;

namespace Tessary::Shared::UI {

namespace {
const engine::Registered<UIPanel> registered{"UIPanel"};
}

void UIPanel::Fields(engine::FieldVisitor& field) {
    Component::Fields(field);
    field("edge", edge);
    field("offset", offset);
    field("maxInset", maxInset);
    field("hiddenOffset", hiddenOffset);
    field("targetAspect", targetAspect);
    field("animationType", animationType);
}

void UIPanel::OnWake() {
    ForceOnAspectValueChanged();
}

void UIPanel::OnEnable() {
    Listen(AspectChangeListener::OnAspectChanged, &UIPanel::OnAspectChanged);
    Listen(AspectChangeListener::OnAspectValueChanged, &UIPanel::OnAspectValueChanged);
}

void UIPanel::ForceOnAspectValueChanged() {
    TryInitCanvasRect();
    OnAspectChanged();
    const vec2 canvas = canvasRect->LocalRect().size;
    OnAspectValueChanged(canvas.x / canvas.y);
    UpdateHiddenInset();
}

void UIPanel::TryInitCanvasRect() {
    if (canvasRect) return;
    rect = Object();
    canvasRect = Object().FindInAncestors<engine::Canvas>()->Object();
}

void UIPanel::Show(float time, float delay) {
    if (animationType == UIPanelAnimationType::Move) {
        ChangeInset(1, time, delay, Ease::OutSine);
    } else {
        Scale(Object(), vec3(1), time, {.delay = delay, .easing = Ease::OutBack});
    }
}

void UIPanel::Hide(float time, float delay) {
    if (animationType == UIPanelAnimationType::Move) {
        ChangeInset(0, time, delay, Ease::InSine);
    } else {
        Scale(Object(), vec3(0), time, {.delay = delay, .easing = Ease::InBack});
    }
}

void UIPanel::OnAspectChanged() {
    UpdateShownInset();
}

float UIPanel::CalculateShownInset() const {
    float inward = 0;
    if (IsAtSide()) {
        const vec2 canvas = canvasRect->LocalRect().size;
        const float aspect = canvas.x / canvas.y;
        if (aspect > targetAspect) inward = (aspect / targetAspect - 1) * canvas.x / 6;
    } else {
        inward = Size().y / 2 - maxInset;
    }
    return offset + std::clamp(inward, 0.0f, maxInset);
}

void UIPanel::UpdateShownInset() {
    shownInset = CalculateShownInset();
    OnUpdateShownInset();
    // A panel on its way goes on towards its new place.
    if (!insetChangeTweenId.IsRunning()) LerpInsetFromHiddenToShown(currentInsetFraction);
}

void UIPanel::UpdateHiddenInset() {
    const vec3 scale = Object().LocalScale();
    hiddenInset = IsAtSide() ? (-Size().x - hiddenOffset) * scale.x : (-Size().y - hiddenOffset) * scale.y;
}

void UIPanel::SetInset(float inset) {
    rect->SetInsetFromEdge(edge, inset, IsAtSide() ? Size().x : Size().y);
}

void UIPanel::ChangeInset(float targetFraction, float time, float delay, Ease ease) {
    insetChangeTweenId.Cancel();
    if (time > 0) {
        insetChangeTweenId = Tween::Value<float>(this, currentInsetFraction, targetFraction, time,
                                                 {this, &UIPanel::LerpInsetFromHiddenToShown},
                                                 {.delay = delay, .easing = ease});
    } else {
        LerpInsetFromHiddenToShown(targetFraction);
    }
}

void UIPanel::LerpInsetFromHiddenToShown(float fraction) {
    currentInsetFraction = fraction;
    SetInset(engine::Mix(hiddenInset, shownInset, std::clamp(fraction, 0.0f, 1.0f)));
}

void UIPanel::Scale(SceneObject& object, vec3 target, float time, engine::TweenOptions options) {
    AnimationsHelper::Scale(object, scaleTweenId, target, time, std::move(options));
}

}
