#pragma once
#include "tessary/dollhouse/animals/TemporaryAnimalEffect.h"

namespace Tessary::Dollhouse {

class HeadPlantAnimatorController;

/// Who was watered has a flower on its head.
class HeadPlantEffect : public TemporaryAnimalEffect {
public:
    void Fields(engine::FieldVisitor& field) override;

protected:
    void PlayEffectAnimation(Action onEffectApplied) override;
    void StopEffectAnimation(Action onEffectStopped) override;

private:
    Ref<HeadPlantAnimatorController> animController;
};

}
