#pragma once
#include "tessary/dollhouse/items/props/ClickableBackgroundItemBase.h"

namespace engine {
class Animator;
class ParticleSystem;
}

namespace Tessary::Dollhouse {

/// A prop that moves by itself and loses something at each tap.
class AnimatorItemWithParticles : public ClickableBackgroundItemBase {
public:
    void Init(bool isLocked) override;
    void CancelItemClick() override;

    void Fields(engine::FieldVisitor& field) override;

protected:
    void OnItemClicked() override;

private:
    Ref<engine::Animator> animator;
    Ref<engine::ParticleSystem> particles;
};

}
