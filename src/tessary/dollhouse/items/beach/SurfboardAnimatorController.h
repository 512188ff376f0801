#pragma once
#include "tessary/dollhouse/items/animation/ItemAnimatorController.h"

namespace Tessary::Dollhouse {

class SurfboardAnimatorController : public ItemAnimatorController, public ItemClickAnimations {
public:
    void Pause() override;
    void PlayIdleAnimation() override;
    void PlayActiveAnimation(bool playJumpOnSfx);
    void PlayClickAnimation(Action callback) override;

    void Fields(engine::FieldVisitor& field) override;

private:
    std::string idleAnimation;
    std::string activeAnimation;
    std::string clickAnimation;
    Sfx idleLoopSfx;
    Sfx jumpOnSfx;
    Sfx activeLoopSfx;
    /// Seconds.
    float activeLoopSfxFadeInTime = 0;

    KeptSound water;
};

}
