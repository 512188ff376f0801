#pragma once
#include "tessary/dollhouse/items/animation/ItemAnimatorController.h"

namespace Tessary::Dollhouse {

class SurfboardAnimatorController : public ItemAnimatorController {
public:
    void PlayIdleAnimation(bool crossFade, bool playAudio);
    void PlayActiveAnimation(bool playJumpOnSfx);
    void PlayClickAnimation(Action callback);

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
