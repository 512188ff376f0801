#include "tessary/dollhouse/overlay/PlayButtonBase.h"

#include "engine/drawing/ParticleSystem.h"
#include "engine/ui/Label.h"
#include "tessary/debugging/TessaryDebugTab.h"
#include "tessary/shared/animation/motion/ShinySpriteUI.h"
#include "tessary/shared/progress/HexGameData.h"

using engine::Ease;
using engine::Tween;

namespace Tessary::Dollhouse {

namespace {

constexpr int LOOP_COUNT = 2;
/// Of one beat, there.
constexpr float SCALE_TIME = 0.25f;
constexpr float BEAT_SCALE = 1.1f;
constexpr float FADED = 0.5f;

}

void PlayButtonBase::Fields(engine::FieldVisitor& field) {
    AnimatableButton::Fields(field);
    field("levelNumberText", levelNumberText);
    field("delayBeforeAnimation", delayBeforeAnimation);
    field("shinySprite", shinySprite);
    field("shineDuration", shineDuration);
    field("shineSparkleParticles", shineSparkleParticles);
}

void PlayButtonBase::OnEnable() {
    AnimatableButton::OnEnable();
    SetLevelNumber(Shared::HexGameData::GetCurrentLevelNumber());
    Listen(Debugging::TessaryDebugTab::OnCurrentLevelChanged, &PlayButtonBase::SetLevelNumber);
    Listen(OnButtonAppeared, &PlayButtonBase::UpdateIdleAnimation);
}

void PlayButtonBase::SetLevelNumber(int level) {
    levelNumberText->SetText(std::to_string(level));
}

void PlayButtonBase::SetInteractable(bool interactable) {
    AnimatableButton::SetInteractable(interactable);
    levelNumberText->SetColor(levelNumberText->GetColor().WithAlpha(interactable ? 1 : FADED));
    UpdateIdleAnimation();
}

void PlayButtonBase::EnableInteraction(bool enable) {
    AnimatableButton::EnableInteraction(enable);
    UpdateIdleAnimation();
}

void PlayButtonBase::UpdateIdleAnimation() {
    if (!Interactable()) return StopIdleAnimation();
    if (!engine::IsRunning(idle) && IsRunning()) idle = Run(DrawTheEye());
}

Routine PlayButtonBase::DrawTheEye() {
    while (true) {
        co_await Seconds(delayBeforeAnimation);
        scaleTweenId = Tween::Scale(Object(), initScale * BEAT_SCALE, SCALE_TIME,
                                    {.easing = Ease::InOutSine, .repeat = LOOP_COUNT, .backAndForth = true});
        co_await Seconds(2 * SCALE_TIME * LOOP_COUNT);
        onShine();
        shineSparkleParticles->Play();
        shinySprite->Shine(shineDuration, 0, Ease::InSine);
        co_await Seconds(shineDuration);
    }
}

void PlayButtonBase::StopIdleAnimation() {
    if (!engine::IsRunning(idle)) return;
    Scale(initScale, 0, 0, Ease::Linear, {});
    shineSparkleParticles->StopEmitting();
    shinySprite->CancelShine();
}

void PlayButtonBase::OnCancelScaleTween() {
    Stop(std::exchange(idle, {}));
    AnimatableButton::OnCancelScaleTween();
}

void PlayButtonBase::OnPointerDown(const engine::PointerEvent& event) {
    StopIdleAnimation();
    AnimatableButton::OnPointerDown(event);
}

void PlayButtonBase::OnPointerUp(const engine::PointerEvent&) {
    Release({this, &PlayButtonBase::UpdateIdleAnimation});
}

}
