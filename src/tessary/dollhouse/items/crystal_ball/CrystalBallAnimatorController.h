#pragma once
#include "tessary/dollhouse/items/animation/ItemAnimatorController.h"

namespace engine {
class ParticleSystem;
}

namespace Tessary::Dollhouse {

class CrystalBallAnimatorController : public ItemAnimatorController {
public:
    /// Nothing is to be seen in the ball.
    void PlayIdleAnimation() override;
    /// It shines, and its stars whirl.
    void PlayActiveAnimation();
    // They give the seconds until everybody has seen it.
    float PlayStarBlessingAnimation();
    float PlayStarCurseAnimation();

    void Fields(engine::FieldVisitor& field) override;

    // For the clips.
    void PlayStarParticlesLeft();
    void PlayStarParticlesCenter();
    void PlayStarParticlesRight();

private:
    float PlayVerdict(const std::string& clip, const Sfx& sfx);

    std::string idleAnim;
    std::string activeAnim;
    std::string starShuffleAnim;
    std::string starBlessingAnim;
    std::string starCurseAnim;
    Ref<engine::ParticleSystem> starParticlesLeft;
    Ref<engine::ParticleSystem> starParticlesCenter;
    Ref<engine::ParticleSystem> starParticlesRight;
    Sfx interactionSfx;
    Sfx blessingSfx;
    Sfx curseSfx;

    KeptSound interactionSound;
};

}
