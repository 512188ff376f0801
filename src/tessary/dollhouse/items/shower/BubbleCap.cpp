#include "tessary/dollhouse/items/shower/BubbleCap.h"

#include "engine/drawing/ParticleSystem.h"
#include "engine/drawing/SpriteRenderer.h"
#include "engine/sound/AudioClip.h"
#include "tessary/shared/audio/AudioController.h"

using engine::Tween;

namespace Tessary::Dollhouse {

namespace {
const engine::Registered<BubbleCap> registered{"BubbleCap"};
}

void BubbleCap::Fields(engine::FieldVisitor& field) {
    TemporaryAnimalEffect::Fields(field);
    field("spriteRenderer", spriteRenderer);
    field("bubbleParticles", bubbleParticles);
    field("fadeOutCurve", fadeOutCurve);
    field("fadeOutTime", fadeOutTime);
    field("appearSfx", appearSfx);
    field("disappearSfx", disappearSfx);
}

bool BubbleCap::IsBubbling() const {
    return bubbleParticles->IsPlaying();
}

void BubbleCap::PlayEffectAnimation(Action onEffectApplied) {
    Shared::AudioController::PlaySoundAt(appearSfx, Object());
    SetAlpha(0);
    fading = Tween::Fade(*spriteRenderer, 1, fadeInTime, {.onEnd = {this, [this, onEffectApplied] {
                                                                        onEffectApplied();
                                                                        bubbleParticles->Play();
                                                                    }}});
}

void BubbleCap::StopEffectAnimation(Action onEffectStopped) {
    // It may not have grown to the end yet; then it never bubbles.
    fading.Cancel();
    bubbleParticles->StopEmitting();
    Shared::AudioController::PlaySoundAt(disappearSfx, Object());
    Run(FadeOut(std::move(onEffectStopped)));
}

Routine BubbleCap::FadeOut(Action onEffectStopped) {
    const float strength = spriteRenderer->GetColor().a;
    fading = Tween::Value<float>(
        this, 1, 0, fadeOutTime,
        {this, [this, strength](float remaining) { SetAlpha(strength * fadeOutCurve.At(remaining)); }});
    co_await engine::Until([this] { return !fading.IsRunning() && !IsBubbling(); });
    onEffectStopped();
}

void BubbleCap::SetAlpha(float alpha) {
    spriteRenderer->SetColor(spriteRenderer->GetColor().WithAlpha(alpha));
}

}
