#pragma once
#include "tessary/dollhouse/items/DollhouseTappableItemBase.h"

namespace Tessary::Dollhouse {

class BubbleCap;
class ShowerAnimatorController;

/// Its guest sings, and the foam on its head grows into a hat.
class DollhouseShower : public DollhouseTappableItemBase {
public:
    /// Not who still wears its hat.
    bool CanReserve(const AnimalModel* animal) const override;

    void Fields(engine::FieldVisitor& field) override;

protected:
    Routine Interact(Ref<DollhouseAnimal> animal) override;
    void Rest(DollhouseAnimal& animal) override;

private:
    void PutBubbleCap(DollhouseAnimal& animal, float showerTime) const;

    Ref<ShowerAnimatorController> showerAnimController;
    Ref<BubbleCap> bubbleCapPrefab;
    // Seconds.
    vec2 interactionTimeMinMax{5, 8};
    /// After the shower.
    vec2 bubbleCapDurationTimeMinMax{15, 30};
};

}
