#include "tessary/shared/ui/buttons/AnimatableButton.h"

#include "engine/ui/widgets/Button.h"

using engine::PointerEvent;

namespace Tessary::Shared::UI {

namespace {
const engine::Registered<AnimatableButton> registered{"AnimatableButton"};
const engine::Registered<PointerDownButton> registeredPointerDown{"PointerDownButton"};
const engine::Registered<PulsatingButton> registeredPulsating{"PulsatingButton"};
const engine::Registered<AnimatableButtonExtension> registeredExtension{"AnimatableButtonExtension"};
}

// --- AnimatableButton --------------------------------------------------------------------------------------

void AnimatableButton::Fields(engine::FieldVisitor& field) {
    ButtonBase::Fields(field);
    field("button", button);
}

void AnimatableButton::OnWake() {
    ButtonBase::OnWake();
    if (!button) button = Object().Find<engine::Button>();
}

void AnimatableButton::OnEnable() {
    if (button) Listen(button->OnClick, &AnimatableButton::HandleClick);
}

void AnimatableButton::Initialize(Action callback) {
    OnClick.Add(std::move(callback));
    SetInteractable(true);
}

void AnimatableButton::SetInteractable(bool interactable) {
    ButtonBase::SetInteractable(interactable);
    if (!button) button = Object().Find<engine::Button>();
    if (button) button->SetInteractable(interactable);
}

void AnimatableButton::HandleClick() {
    if (Interactable()) ButtonBase::HandleClick();
}

void AnimatableButton::OnPointerDown(const PointerEvent&) {
    if (TakesPresses()) Press();
}

void AnimatableButton::OnPointerUp(const PointerEvent&) {
    Release();
}

// --- PointerDownButton -------------------------------------------------------------------------------------

void PointerDownButton::OnPointerDown(const PointerEvent& event) {
    isPointerDown = true;
    wasClicked = false;
    AnimatableButton::OnPointerDown(event);
    if (TakesPresses()) OnStartedClick();
}

void PointerDownButton::OnUpdate() {
    if (isPointerDown && TakesPresses()) OnContinuedClick();
}

void PointerDownButton::OnPointerUp(const PointerEvent& event) {
    isPointerDown = false;
    AnimatableButton::OnPointerUp(event);
    HandleClick();
}

void PointerDownButton::OnDisable() {
    isPointerDown = false;
    AnimatableButton::OnDisable();
}

void PointerDownButton::HandleClick() {
    if (Interactable() && !std::exchange(wasClicked, true)) AnimatableButton::HandleClick();
}

// --- PulsatingButton ---------------------------------------------------------------------------------------

void PulsatingButton::Fields(engine::FieldVisitor& field) {
    AnimatableButton::Fields(field);
    field("pulsateTime", pulsateTime);
    field("pulsateEase", pulsateEase);
}

void PulsatingButton::OnEnable() {
    AnimatableButton::OnEnable();
    Listen(OnButtonAppeared, &PulsatingButton::PlayPulsateAnimation);
    PlayPulsateAnimation();
}

void PulsatingButton::OnDisable() {
    AnimatableButton::OnDisable();
    ResetScale(0);
}

void PulsatingButton::PlayPulsateAnimation() {
    OnCancelScaleTween();
    scaleTweenId =
        engine::Tween::Scale(Object(), vec3(1.1f), pulsateTime,
                             {.easing = pulsateEase, .repeat = engine::Endless, .backAndForth = true});
}

void PulsatingButton::OnPointerUp(const PointerEvent&) {
    Release({this, &PulsatingButton::PlayPulsateAnimation});
}

// --- AnimatableButtonExtension -----------------------------------------------------------------------------

void AnimatableButtonExtension::Fields(engine::FieldVisitor& field) {
    Component::Fields(field);
    field("button", button);
    field("animatableButton", animatableButton);
}

void AnimatableButtonExtension::OnEnable() {
    button->OnClick.Add(animatableButton.Get(), &ButtonBase::Click);
}

void AnimatableButtonExtension::OnDisable() {
    if (button) button->OnClick.Remove(animatableButton.Get(), &ButtonBase::Click);
}

void AnimatableButtonExtension::OnPointerDown(const PointerEvent& event) {
    animatableButton->OnPointerDown(event);
}

void AnimatableButtonExtension::OnPointerUp(const PointerEvent& event) {
    animatableButton->OnPointerUp(event);
}

}
