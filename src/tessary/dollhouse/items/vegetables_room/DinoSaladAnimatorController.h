#pragma once
#include "tessary/dollhouse/items/animation/ItemAnimatorController.h"

namespace Tessary::Dollhouse {

class DinoSaladAnimatorController : public ItemAnimatorController {
public:
    /// Leaves, and now and then somebody who peeps out, until something else is played.
    void PlayIdleLoopAnimations();
    void PlayIdleAnimation() override;
    void PlayDinoAnimation(Action callback);

    void Fields(engine::FieldVisitor& field) override;

private:
    void PlayIdleActiveAnimation();

    std::string idleAnim;
    std::string idleActiveAnim;
    std::string dinoAnim;
    /// How often it is quiet before somebody peeps out.
    int idleCountUntilIdleActive = 3;
    Sfx dinoSfx;

    KeptSound dinoSound;
};

}
