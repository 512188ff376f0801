#pragma once
#include "tessary/dollhouse/items/DollhouseTappableItemBase.h"

namespace Tessary::Dollhouse {

class ToiletAnimatorController;

/// Its guest closes the curtain, is busy, flushes and shows itself again.
class DollhouseToilet : public DollhouseTappableItemBase {
public:
    void Fields(engine::FieldVisitor& field) override;

protected:
    Routine Interact(Ref<DollhouseAnimal> animal) override;
    void Rest(DollhouseAnimal& animal) override;

private:
    Ref<ToiletAnimatorController> toiletAnimController;
    /// Seconds behind the curtain.
    vec2 interactionTimerMinMax{4, 7};
};

}
