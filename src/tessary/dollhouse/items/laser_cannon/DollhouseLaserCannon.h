#pragma once
#include "tessary/dollhouse/items/DollhouseItemBase.h"

namespace Tessary::Dollhouse {

class DollhouseLaserCannonTarget;
class LaserCannonAnimationsController;

/// Targets pop up around its guest. It shoots those that the child taps, and one by itself when the child
/// leaves them alone.
class DollhouseLaserCannon : public DollhouseItemBase {
public:
    void Fields(engine::FieldVisitor& field) override;
    void FindFaults(std::vector<std::string>& faults) override;

protected:
    void OnWake() override;
    Routine Interact(Ref<DollhouseAnimal> guest) override;
    void Rest(DollhouseAnimal& guest) override;

private:
    /// False when each place has its target.
    bool TrySpawnTarget();
    bool HasTargets() const;
    void ShootRandomTarget();
    void Shoot(DollhouseLaserCannonTarget& target);
    void OnHit(DollhouseLaserCannonTarget& target);

    Ref<LaserCannonAnimationsController> animController;
    // Seconds.
    vec2 interactionTimeMinMax{10, 15};
    vec2 targetSpawnDelayMinMax{1, 2};
    Ref<DollhouseLaserCannonTarget> targetPrefab;
    std::vector<vec3> targetSpawnLocalPosList;

    /// While it plays.
    Ref<DollhouseAnimal> animal;
    /// One for each place, nothing where there is none.
    std::vector<Ref<DollhouseLaserCannonTarget>> spawnedTargets;
    bool hasPlayerInteracted = false;
};

}
