#pragma once
#include "tessary/Tessary.h"

namespace engine {
class CanvasGroup;
class ParticleSystem;
}
namespace Tessary::Shared {
class ShinySpriteBase;
}

namespace Tessary::Collection {

/// The shine of a kap that the player has not had before.
class NewKapEffect : public Component {
public:
    void SetActive(bool active);
    /// Lets the effect's group fade it.
    void SetTransparent(bool transparent);
    /// After `delay` seconds, and then again and again until it is switched off.
    void PlayShineAnimationLoop(float delay);
    /// Calls back when the shine has passed and rested, or as soon as the effect is switched off.
    void PlayShineAnimationOnce(float delay, Action callback);

    void Fields(engine::FieldVisitor& field) override;

protected:
    void OnDisable() override;

private:
    void Shine(Action onShone);
    void Delay(float delay, Action callback);
    void EndDelay();

    Ref<Shared::ShinySpriteBase> shinySprite;
    // Seconds.
    float shineTime = 1.2f;
    float delayAfterShine = 3;
    Ref<engine::ParticleSystem> idleParticles;
    Ref<engine::ParticleSystem> shinyParticles;
    Ref<engine::CanvasGroup> newKapEffectCanvasGroup;

    RoutineHandle delayRoutine;
    Action delayCallback;
};

}
