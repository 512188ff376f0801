#pragma once
#include "tessary/dollhouse/items/DollhouseItemBase.h"

namespace Tessary::Dollhouse {

class DinoSaladAnimatorController;

/// Who looks too closely at this salad is looked at.
class DollhouseDinoSalad : public DollhouseItemBase {
public:
    void Init(bool isLocked) override;

    void Fields(engine::FieldVisitor& field) override;

protected:
    Routine Interact(Ref<DollhouseAnimal> animal) override;
    void Rest(DollhouseAnimal& animal) override;

private:
    Ref<DinoSaladAnimatorController> animController;
    // Seconds.
    float delayUntilDino = 1.5f;
    float delayUntilAnimalReaction = 0.4f;

    bool isDinoOut = false;
};

}
