#pragma once
#include "tessary/dollhouse/items/DollhouseTappableItemBase.h"

namespace engine {
class ParticleSystem;
}

namespace Tessary::Dollhouse {

class CottonCandyMachineAnimatorController;

/// Spins a candy, which its guest eats.
class DollhouseCottonCandyMachine : public DollhouseTappableItemBase {
public:
    void Fields(engine::FieldVisitor& field) override;

protected:
    Routine Interact(Ref<DollhouseAnimal> animal) override;
    void Rest(DollhouseAnimal& animal) override;

private:
    void StopMachine();

    Ref<CottonCandyMachineAnimatorController> animController;
    Ref<engine::ParticleSystem> cottonCandyParticles;
};

}
