#pragma once
#include "tessary/dollhouse/items/animation/ItemAnimatorController.h"

namespace engine {
class ParticleSystem;
}

namespace Tessary::Dollhouse {

class ToasterAnimatorController : public ItemAnimatorController {
public:
    void PlayIdleAnimation() override;
    /// Gives its length in seconds. The toaster stays hot until something else is played.
    float PlayTurnOnAnimation();
    float PlayFoodShootAnimation();

    void Fields(engine::FieldVisitor& field) override;

private:
    void CoolDown();

    std::string idleAnimation;
    std::string turnOnAnimation;
    std::string foodShootAnimation;
    Sfx turnOnSfx;
    Sfx toastingLoopSfx;
    Sfx foodShootSfx;
    Ref<engine::ParticleSystem> steam;

    KeptSound toastingSound;
};

}
