#pragma once
#include "tessary/dollhouse/items/animation/ItemAnimatorController.h"

namespace engine { class ParticleSystem; }

namespace Tessary::Dollhouse {

class MagicBroomAnimatorController : public ItemAnimatorController {
public:
    /// Softly, from whatever it does.
    void PlayIdleAnimation();
    /// At once.
    void ResetToIdleAnimation();
    void PlayLevitateAnimation(float crossFadeTime);
    void PlayClickAnimation(Action callback);

    void Fields(engine::FieldVisitor& field) override;

private:
    void Land();

    std::string idleAnim;
    std::string levitateAnim;
    std::string clickAnim;
    Sfx flyLoopSfx;
    Ref<engine::ParticleSystem> flyParticles;

    KeptSound flySound;
};

}
