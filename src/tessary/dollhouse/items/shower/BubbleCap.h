#pragma once
#include "engine/maths/Curve.h"
#include "engine/objects/routines/Tween.h"
#include "tessary/dollhouse/animals/TemporaryAnimalEffect.h"

namespace engine {
class AudioClip;
class ParticleSystem;
class SpriteRenderer;
}

namespace Tessary::Dollhouse {

/// A hat of foam. It grows slowly, bubbles for a while and bursts.
class BubbleCap : public TemporaryAnimalEffect {
public:
    /// Seconds until all of it is there.
    void SetFadeInTimer(float time) { fadeInTime = time; }
    bool IsBubbling() const;

    void Fields(engine::FieldVisitor& field) override;

protected:
    void PlayEffectAnimation(Action onEffectApplied) override;
    void StopEffectAnimation(Action onEffectStopped) override;

private:
    Routine FadeOut(Action onEffectStopped);
    void SetAlpha(float alpha);

    Ref<engine::SpriteRenderer> spriteRenderer;
    Ref<engine::ParticleSystem> bubbleParticles;
    /// Its strength over what remains of the time.
    engine::Curve fadeOutCurve;
    float fadeOutTime = 1;
    Asset<engine::AudioClip> appearSfx;
    Asset<engine::AudioClip> disappearSfx;

    float fadeInTime = 0;
    engine::TweenSlot fading;
};

}
