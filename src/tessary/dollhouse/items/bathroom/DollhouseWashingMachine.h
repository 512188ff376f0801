#pragma once
#include "tessary/dollhouse/items/DollhouseItemBase.h"

namespace Tessary::Dollhouse {

class WashingMachineAnimationsController;

/// Laundry goes in, its guest runs until it is clean.
class DollhouseWashingMachine : public DollhouseItemBase {
public:
    void Fields(engine::FieldVisitor& field) override;

protected:
    Routine Interact(Ref<DollhouseAnimal> animal) override;

private:
    Ref<WashingMachineAnimationsController> animController;
    /// Seconds.
    float baseInteractionTime = 4;
    float additionalRandomInteractionTimeCap = 2;
};

}
