#pragma once
#include "tessary/dollhouse/items/DollhouseItemBase.h"

namespace Tessary::Dollhouse {

class TomatoJuiceStandAnimatorController;

/// Presses a tomato, and its guest drinks the juice.
class DollhouseTomatoJuiceStand : public DollhouseItemBase {
public:
    void Fields(engine::FieldVisitor& field) override;

protected:
    Routine Interact(Ref<DollhouseAnimal> animal) override;
    void Rest(DollhouseAnimal& animal) override;

private:
    void TakeGlass(DollhouseAnimal& animal);
    void ReturnGlass(DollhouseAnimal& animal);

    Ref<TomatoJuiceStandAnimatorController> animController;
    /// The guest has the glass.
    bool isAnimalDrinkingSkinSet = false;
};

}
