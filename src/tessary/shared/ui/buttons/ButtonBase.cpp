#include "tessary/shared/ui/buttons/ButtonBase.h"

#include "engine/ui/CanvasGroup.h"
#include "tessary/shared/objects/Yielder.h"

using engine::Ease;
using engine::Tween;

namespace Tessary::Shared::UI {

void HintPosSettings::Fields(engine::FieldVisitor& field) {
    field("hintPos", hintPos);
    field("angle", angle);
    field("flip", flip);
}

void ButtonBase::Fields(engine::FieldVisitor& field) {
    Component::Fields(field);
    field("scaleDownMultiplier", scaleDownMultiplier);
    field("hintPos", hintPos);
    field("isInteractable", isInteractable);
}

void ButtonBase::OnWake() {
    TryInitialize();
}

void ButtonBase::OnDisable() {
    isAutoClicking = false;
    if (std::exchange(isPressed, false)) ResetScale(0);
}

void ButtonBase::TryInitialize() {
    if (std::exchange(isInitialized, true)) return;
    initScale = Object().LocalScale();
    hintPos.TrySetHintPos(Object());
}

void ButtonBase::Show(float time, float delay) {
    Object().SetActive(true);
    // Some hide as soon as they wake.
    Object().SetActive(true);
    TryInitialize();
    isAppearing = true;
    Scale(initScale, time, delay, Ease::OutBack, {this, &ButtonBase::Appeared});
}

void ButtonBase::Appeared() {
    isAppearing = false;
    OnButtonAppeared();
}

void ButtonBase::Hide(float time, float delay, Action callback) {
    TryInitialize();
    isAppearing = false;
    isPressed = false;
    hideTweenId = Scale(vec3(0), time, delay, Ease::OutSine, {this, [this, callback] {
                                                                  callback();
                                                                  Object().SetActive(false);
                                                              }});
}

bool ButtonBase::IsLeaving() const {
    return Tween::IsRunning(hideTweenId) || !engine::CanvasGroup::AllowInput(Object());
}

engine::TweenId ButtonBase::Scale(vec3 target, float time, float delay, Ease ease, Action callback) {
    OnCancelScaleTween();
    if (time > 0)
        return scaleTweenId =
                   Tween::Scale(Object(), target, time, {.delay = delay, .easing = ease, .onEnd = callback});
    Object().SetLocalScale(target);
    callback();
    return engine::NoTween;
}

void ButtonBase::OnCancelScaleTween() {
    scaleTweenId.Cancel();
}

void ButtonBase::ScaleDown(float time) {
    TryInitialize();
    Scale(initScale * scaleDownMultiplier, time, 0, Ease::Linear, {});
}

void ButtonBase::ResetScale(float time, Ease ease, Action callback) {
    TryInitialize();
    Scale(initScale, time, 0, ease, callback);
}

void ButtonBase::Press() {
    if (IsLeaving()) return;
    isPressed = true;
    ScaleDown(PRESS_TIME);
}

void ButtonBase::Release(Action callback) {
    if (!std::exchange(isPressed, false)) return;
    ResetScale(PRESS_TIME, Ease::OutBack, {this, [this, callback] {
                                               // The press cut its appearance short.
                                               if (isAppearing) Appeared();
                                               callback();
                                           }});
}

void ButtonBase::HandleClick() {
    if (IsLeaving()) return;
    ResetAutoClickState();
    OnClick();
    clickWasAuto = false;
}

void ButtonBase::SetAutoClickTimer(float time) {
    ResetAutoClickState();
    isAutoClicking = true;
    autoClick = Run(Yielder::Delay(time, {this, [this] {
                                              if (!isAutoClicking) return;
                                              clickWasAuto = true;
                                              HandleClick();
                                              clickWasAuto = false;
                                          }}));
}

void ButtonBase::ResetAutoClickState() {
    isAutoClicking = false;
    Stop(std::exchange(autoClick, {}));
}

}
