#pragma once
#include "tessary/dollhouse/items/animation/ItemAnimatorController.h"

namespace engine {
class ParticleSystem;
}

namespace Tessary::Dollhouse {

class MagicBroomAnimatorController : public ItemAnimatorController, public ItemClickAnimations {
public:
    void PlayIdleAnimation() override;
    void PlayLevitateAnimation(float crossFadeTime);
    void PlayClickAnimation(Action callback) override;

    void Fields(engine::FieldVisitor& field) override;

private:
    std::string idleAnim;
    std::string levitateAnim;
    std::string clickAnim;
    Sfx flyLoopSfx;
    Ref<engine::ParticleSystem> flyParticles;

    KeptSound flySound;
};

}
