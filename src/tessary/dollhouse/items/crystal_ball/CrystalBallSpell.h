#pragma once
#include "tessary/dollhouse/animals/TemporaryAnimalEffect.h"

namespace Tessary::Dollhouse {

class CrystalBallSpellAnimatorController;

/// A fortune, good or bad, over the head of an animal.
class CrystalBallSpell : public TemporaryAnimalEffect {
public:
    // They call back when it has landed.
    void SetRandomCurse(Action onSpellApplied);
    void SetRandomBlessing(Action onSpellApplied);

    void Fields(engine::FieldVisitor& field) override;

protected:
    void PlayEffectAnimation(Action) override {}
    void StopEffectAnimation(Action onEffectStopped) override;

private:
    Ref<CrystalBallSpellAnimatorController> animController;
};

}
