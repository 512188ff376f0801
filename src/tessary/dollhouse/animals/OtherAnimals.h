#pragma once
#include "tessary/Tessary.h"

namespace Tessary {
class AnimalVfxPool;
}

namespace Tessary::Dollhouse {

class DollhouseAnimal;

/// All animals of the house as each of them knows them. They live below one object.
class OtherAnimals {
public:
    virtual ~OtherAnimals() = default;
    /// The nearest one that stands beside it, nothing for one that is alone.
    virtual const DollhouseAnimal* TryGetNeighbour(const DollhouseAnimal& animal) const = 0;
    /// What flies up when one appears.
    virtual AnimalVfxPool& VfxPool() const = 0;
};

}
