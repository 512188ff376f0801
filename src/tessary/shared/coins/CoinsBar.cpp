#include "tessary/shared/coins/CoinsBar.h"

#include "engine/drawing/ParticleSystem.h"
#include "engine/sound/AudioClip.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "tessary/shared/audio/AudioController.h"

namespace Tessary::Shared {

namespace {

const engine::Registered<CoinsBar> registered{
    engine::Registered<CoinsBar>("CoinsBar").Calls("PlayCollectEffect", &CoinsBar::PlayCollectEffect)};

constexpr float CountTime = 0.2f;

}

void CoinsBar::CoinsBarState::Fields(engine::FieldVisitor& field) {
    field("coinsBarSprite", coinsBarSprite);
    field("textPosX", textPosX);
    field("textWidth", textWidth);
}

void CoinsBar::Fields(engine::FieldVisitor& field) {
    AnimatableButton::Fields(field);
    field("coinsCountText", coinsCountText);
    field("coinsBarImage", coinsBarImage);
    field("noPlusState", noPlusState);
    field("alwaysShow", alwaysShow);
    field("collectParticles", collectParticles);
    field("collectParticlesSfx", collectParticlesSfx);
}

void CoinsBar::OnWake() {
    AnimatableButton::OnWake();
    if (!isCountSet) coinsCountText->SetText("Not initialized!");
    TryHide(0, 0);
}

void CoinsBar::SetState() {
    coinsBarImage->SetSprite(noPlusState.coinsBarSprite);
    SceneObject& text = coinsCountText->Object();
    engine::RectPlacement placement = text.Placement();
    placement.anchoredPosition.x = noPlusState.textPosX;
    placement.sizeDelta.x = noPlusState.textWidth;
    text.SetPlacement(placement);
    EnableInteraction(false);
}

void CoinsBar::EnableInteraction(bool) {
    AnimatableButton::EnableInteraction(false);
}

void CoinsBar::SetCount(int newCount, bool animate) {
    isCountSet = true;
    count = newCount;
    countTweenId.Cancel();
    if (!animate) return ShowCount(static_cast<float>(count));
    countTweenId = engine::Tween::Value(this, static_cast<float>(visibleCount), static_cast<float>(count),
                                        CountTime, {this, &CoinsBar::ShowCount});
}

void CoinsBar::ShowCount(float value) {
    visibleCount = engine::RoundToEven(value);
    const bool isTooMany = visibleCount > VISIBLE_COINS_LIMIT;
    coinsCountText->SetText(isTooMany ? std::to_string(VISIBLE_COINS_LIMIT) + "+"
                                      : std::to_string(visibleCount));
}

void CoinsBar::PlayCollectEffect() {
    if (collectParticles) collectParticles->Play();
    Shared::AudioController::PlayOnce(collectParticlesSfx);
}

void CoinsBar::TryShow(float time, float delay) {
    if (!alwaysShow) Show(time, delay);
}

void CoinsBar::TryHide(float time, float delay) {
    if (!alwaysShow) Hide(time, delay);
}

}
