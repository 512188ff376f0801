#include "tessary/dollhouse/overlay/HexGamePlayButton.h"

#include "engine/drawing/ParticleSystem.h"
#include "engine/sound/AudioClip.h"
#include "engine/ui/Label.h"
#include "tessary/debugging/TessaryDebugTab.h"
#include "tessary/shared/animation/motion/ShinySpriteUI.h"
#include "tessary/shared/audio/AudioController.h"
#include "tessary/shared/progress/HexGameData.h"

using engine::Ease;
using engine::Tween;

namespace Tessary::Dollhouse {

namespace {

const engine::Registered<HexGamePlayButton> registered{"HexGamePlayButton"};

constexpr int LOOP_COUNT = 2;
/// Of one beat, there.
constexpr float SCALE_TIME = 0.25f;
constexpr float BEAT_SCALE = 1.1f;
constexpr float FADED = 0.5f;

}

void HexGamePlayButton::Fields(engine::FieldVisitor& field) {
    AnimatableButton::Fields(field);
    field("levelNumberText", levelNumberText);
    field("defaultTextPos", defaultTextPos);
    field("decimalTextPos", decimalTextPos);
    field("delayBeforeAnimation", delayBeforeAnimation);
    field("shinySprite", shinySprite);
    field("shineDuration", shineDuration);
    field("shineSparkleParticles", shineSparkleParticles);
    field("collectParticles", collectParticles);
    field("collectSfxList", collectSfxList);
}

void HexGamePlayButton::OnEnable() {
    AnimatableButton::OnEnable();
    SetLevelNumber(Shared::HexGameData::GetCurrentLevelNumber());
    Listen(Debugging::TessaryDebugTab::OnCurrentLevelChanged, &HexGamePlayButton::SetLevelNumber);
    Listen(OnButtonAppeared, &HexGamePlayButton::UpdateIdleAnimation);
}

void HexGamePlayButton::SetLevelNumber(int level) {
    levelNumberText->SetText(std::to_string(level));
    levelNumberText->Object().SetAnchoredPosition(level < 100 ? decimalTextPos : defaultTextPos);
}

void HexGamePlayButton::PlayCollectParticles() {
    collectParticles->Play();
    Shared::AudioController::PlayRandomSound(collectSfxList, false, 0, 1, true);
}

// --- drawing the eye ---------------------------------------------------------------------------------------

void HexGamePlayButton::SetInteractable(bool interactable) {
    AnimatableButton::SetInteractable(interactable);
    levelNumberText->SetColor(levelNumberText->GetColor().WithAlpha(interactable ? 1 : FADED));
    UpdateIdleAnimation();
}

void HexGamePlayButton::EnableInteraction(bool enable) {
    AnimatableButton::EnableInteraction(enable);
    UpdateIdleAnimation();
}

void HexGamePlayButton::Hide(float time, float delay, Action callback) {
    StopIdleAnimation();
    AnimatableButton::Hide(time, delay, std::move(callback));
}

void HexGamePlayButton::UpdateIdleAnimation() {
    if (!Interactable()) return StopIdleAnimation();
    if (!engine::IsRunning(idle) && IsRunning()) idle = Run(DrawTheEye());
}

Routine HexGamePlayButton::DrawTheEye() {
    while (true) {
        co_await Seconds(delayBeforeAnimation);
        scaleTweenId = Tween::Scale(Object(), initScale * BEAT_SCALE, SCALE_TIME,
                                    {.easing = Ease::InOutSine, .repeat = LOOP_COUNT, .backAndForth = true});
        co_await Seconds(2 * SCALE_TIME * LOOP_COUNT);
        OnShine();
        shineSparkleParticles->Play();
        shinySprite->Shine(shineDuration, 0, Ease::InSine);
        co_await Seconds(shineDuration);
    }
}

void HexGamePlayButton::StopIdleAnimation() {
    if (!engine::IsRunning(idle)) return;
    Scale(initScale, 0, 0, Ease::Linear, {});
    shineSparkleParticles->StopEmitting();
    shinySprite->CancelShine();
}

void HexGamePlayButton::OnCancelScaleTween() {
    Stop(std::exchange(idle, {}));
    AnimatableButton::OnCancelScaleTween();
}

void HexGamePlayButton::OnPointerDown(const engine::PointerEvent& event) {
    StopIdleAnimation();
    AnimatableButton::OnPointerDown(event);
}

void HexGamePlayButton::OnPointerUp(const engine::PointerEvent&) {
    Release({this, &HexGamePlayButton::UpdateIdleAnimation});
}

}
