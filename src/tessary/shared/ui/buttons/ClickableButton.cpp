#include "tessary/shared/ui/buttons/ClickableButton.h"

#include "engine/drawing/Camera.h"
#include "engine/drawing/ParticleSystem.h"
#include "engine/physics/Collider2D.h"
#include "engine/time/Time.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Image.h"
#include "tessary/shared/animation/motion/ShinySpriteWorld.h"
#include "tessary/shared/objects/Yielder.h"

namespace Tessary::Shared::UI {

namespace {
const engine::Registered<ClickableButton> registered{"ClickableButton"};
const engine::Registered<ClickableButton3D> registered3D{"ClickableButton3D"};
const engine::Registered<ClickableButtonUI> registeredUI{"ClickableButtonUI"};
const engine::Registered<ContinuouslyClickableButtonUI> registeredContinuous{"ContinuouslyClickableButtonUI"};
const engine::Registered<ShinyButton> registeredShiny{"ShinyButton"};
}

// --- TouchedButton -----------------------------------------------------------------------------------------

void TouchedButton::OnClickStart(vec3) {
    touchedFrame = engine::Time::Frame();
    Press();
}

void TouchedButton::OnClickContinue(vec3 touchPos) {
    touchedFrame = engine::Time::Frame();
    if (IsPressed() && !IsHeldAt(touchPos)) Release();
}

void TouchedButton::OnClickEnd(vec3) {
    if (!IsPressed()) return;
    Release();
    HandleClick();
}

void TouchedButton::OnClickCanceled(vec3) {
    Release();
}

void TouchedButton::OnUpdate() {
    if (IsPressed() && engine::Time::Frame() > touchedFrame + 1) Release();
}

// --- ClickableButton ---------------------------------------------------------------------------------------

void ClickableButton::OnWake() {
    ButtonBase::OnWake();
    buttonCollider = Object().Find<engine::Collider2D>();
}

bool ClickableButton::IsHeldAt(vec3 touchPos) const {
    return buttonCollider->Contains(engine::Camera::Main()->ScreenToWorld(touchPos));
}

// --- ClickableButtonUI -------------------------------------------------------------------------------------

void ClickableButtonUI::Fields(engine::FieldVisitor& field) {
    ButtonBase::Fields(field);
    field("image", image);
    field("enabledColor", enabledColor);
    field("disabledColor", disabledColor);
    field("cancelClickWhenPointerIsAway", cancelClickWhenPointerIsAway);
}

void ClickableButtonUI::OnWake() {
    ButtonBase::OnWake();
    ShowInteractable(Interactable());
}

void ClickableButtonUI::SetInteractable(bool interactable) {
    ButtonBase::SetInteractable(interactable);
    ShowInteractable(interactable);
}

void ClickableButtonUI::ShowInteractable(bool interactable) {
    if (!image) image = Object().Find<engine::Image>();
    image->SetColor(interactable ? enabledColor : disabledColor);
}

bool ClickableButtonUI::IsHeldAt(vec3 touchPos) const {
    if (!cancelClickWhenPointerIsAway) return true;
    const SceneObject& area = image->Object();
    return area.LocalRect().Contains(vec2(area.ToLocal(image->FindCanvas()->ScreenToWorld(vec2(touchPos)))));
}

// --- ContinuouslyClickableButtonUI -------------------------------------------------------------------------

void ContinuouslyClickableButtonUI::OnClickStart(vec3 touchPos) {
    ClickableButtonUI::OnClickStart(touchPos);
    OnStartedClick();
}

void ContinuouslyClickableButtonUI::OnClickContinue(vec3 touchPos) {
    ClickableButtonUI::OnClickContinue(touchPos);
    if (IsPressed()) OnContinuedClick();
}

// --- ShinyButton -------------------------------------------------------------------------------------------

void ShinyButton::Fields(engine::FieldVisitor& field) {
    ClickableButton::Fields(field);
    field("delayBeforeAnimation", delayBeforeAnimation);
    field("shinySprite", shinySprite);
    field("shineDuration", shineDuration);
    field("shineSparkleParticles", shineSparkleParticles);
}

void ShinyButton::OnEnable() {
    Listen(OnButtonAppeared, &ShinyButton::PlayIdleAnimation);
}

void ShinyButton::PlayIdleAnimation() {
    Stop(idleAnimation);
    idleAnimation = Run(ShineAgainAndAgain());
}

Routine ShinyButton::ShineAgainAndAgain() {
    while (true) {
        co_await Yielder::Wait(delayBeforeAnimation);
        Shine();
        co_await Yielder::Wait(shineDuration);
        co_await engine::NextFrame;
    }
}

void ShinyButton::Shine() {
    shineSparkleParticles->Play();
    shinySprite->Shine(shineDuration, 0, engine::Ease::InSine, {});
}

}
