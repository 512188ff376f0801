#pragma once
#include "tessary/dollhouse/items/animation/ItemSpineAnimationsController.h"

namespace Tessary::Dollhouse {

class TreadmillAnimationsController : public ItemSpineAnimationsController, public ItemClickAnimations {
public:
    void PlayIdleAnimation() override;
    void PlayRunAnimation();
    void PlayRunFastAnimation();
    void PlayClickAnimation(Action callback) override;

    void Fields(engine::FieldVisitor& field) override;

private:
    std::string idleAnim;
    std::string runNormalAnim;
    std::string runFastAnim;
    std::string clickAnim;
    Sfx runSfx;
    // Seconds.
    float runSfxFadeInTime = 0;
    float runSfxFadeOutTime = 0;

    KeptSound runSound;
};

}
