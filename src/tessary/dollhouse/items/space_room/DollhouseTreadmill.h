#pragma once
#include "tessary/dollhouse/items/DollhouseTappableItemBase.h"

namespace Tessary::Dollhouse {

class TreadmillAnimationsController;

/// Its guest runs, and now and then has to run faster than it likes.
class DollhouseTreadmill : public DollhouseTappableItemBase {
public:
    bool CanReserve(const AnimalModel* animal) const override;

    void Fields(engine::FieldVisitor& field) override;

protected:
    Routine Interact(Ref<DollhouseAnimal> animal) override;
    void Rest(DollhouseAnimal& animal) override;

private:
    Ref<TreadmillAnimationsController> animController;
    /// Seconds.
    vec2 runTimeMinMax{5, 8};
};

}
