#pragma once
#include "tessary/dollhouse/items/animation/ItemAnimatorController.h"

namespace engine {
class ParticleSystem;
}

namespace Tessary::Dollhouse {

class ToiletAnimatorController : public ItemAnimatorController, public ItemClickAnimations {
public:
    void PlayIdleAnimation() override;
    void PlayCloseCurtainsAnimation();
    void PlayFlushAnimation();
    /// Gives its length in seconds.
    float PlayOpenCurtainsAnimation();
    void PlayClickAnimation(Action callback) override;
    /// What rises from behind the curtain, and who hums there.
    void ControlToiletParticles(bool play);

    void Fields(engine::FieldVisitor& field) override;

private:
    std::string idleAnimation;
    std::string closeCurtainAnimation;
    std::string openCurtainAnimation;
    std::string flushAnimation;
    std::string clickAnimation;
    Ref<engine::ParticleSystem> toiletParticles;
    SfxList toiletParticlesSfx;
    Sfx closeCurtainSfx;
    Sfx openCurtainSfx;
    Sfx flushSfx;

    KeptSound particlesSound;
};

}
