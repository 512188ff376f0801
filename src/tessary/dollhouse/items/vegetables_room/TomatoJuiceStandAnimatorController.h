#pragma once
#include "tessary/dollhouse/items/animation/ItemAnimatorController.h"

namespace Tessary::Dollhouse {

class TomatoJuiceStandAnimatorController : public ItemAnimatorController {
public:
    void PlayIdleAnimation() override;
    void PlayPourAnimation(Action callback);
    void EnableGlass(bool isEnabled);

    void Fields(engine::FieldVisitor& field) override;

private:
    std::string idleAnim;
    std::string pourAnim;
    Ref<SceneObject> glass;
    Ref<SceneObject> glassShadow;
    Sfx pourSfx;

    KeptSound pourSound;
};

}
