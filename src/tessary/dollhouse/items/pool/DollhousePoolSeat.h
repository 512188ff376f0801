#pragma once
#include "tessary/dollhouse/items/DollhouseItemBase.h"

namespace Tessary::Dollhouse {

class DollhousePool;

/// A place in the water where an animal stays for a while, splashes and dances.
class DollhousePoolSeat : public DollhouseItemBase {
public:
    /// Who is lifted out of the water in the middle of a visit is seen whole at once.
    void CancelInteraction(DollhouseAnimal& animal) override;
    /// Whether somebody at this place can reach it.
    bool Holds(vec3 position) const;

    void Fields(engine::FieldVisitor& field) override;

protected:
    void OnWake() override;
    Routine Interact(Ref<DollhouseAnimal> animal) override;
    void Rest(DollhouseAnimal& animal) override;

private:
    enum class Pastime { Idle, Splash, Dance };

    Routine EnterWater(Ref<DollhouseAnimal> animal);
    /// At most until `end`.
    Routine Enjoy(Ref<DollhouseAnimal> animal, double end);
    Routine Splash(Ref<DollhouseAnimal> animal, double end);

    Ref<DollhousePool> pool;
};

}
