#pragma once
#include "tessary/dollhouse/items/animation/ItemAnimatorController.h"

namespace engine {
class ParticleSystem;
}

namespace Tessary::Dollhouse {

class ShowerAnimatorController : public ItemAnimatorController, public ItemClickAnimations {
public:
    void PlayIdleAnimation() override { PlayOffAnimation(); }
    void PlayOffAnimation();
    void PlayOnAnimation();
    /// A burst of water.
    void PlayClickAnimation(Action callback) override;

    void Fields(engine::FieldVisitor& field) override;

private:
    std::string offAnimation;
    std::string onAnimation;
    std::string clickAnimation;
    Sfx onLoopSfx;
    /// Where the water hits the tray.
    Ref<engine::ParticleSystem> drops;

    KeptSound water;
};

}
