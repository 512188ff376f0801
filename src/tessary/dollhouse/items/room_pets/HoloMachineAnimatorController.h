#pragma once
#include "tessary/dollhouse/items/animation/ItemAnimatorController.h"

namespace Tessary::Dollhouse {

class HoloMachineAnimatorController : public ItemAnimatorController {
public:
    void PlayIdleAnimation() override { PlayTurnOffAnimation(); }
    void PlayTurnOffAnimation();
    /// With the sound of its button.
    void PlayTurnOnAnimation();

    void Fields(engine::FieldVisitor& field) override;

private:
    std::string turnOffAnim;
    std::string turnOnAnim;
    Sfx buttonPushSfx;
};

}
