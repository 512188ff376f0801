#pragma once
#include "engine/objects/authored/ContentCheck.h"
#include "tessary/shared/animation/Direction.h"
#include "tessary/Tessary.h"

namespace engine {
class SortingGroup;
}

namespace Tessary::Dollhouse {

class FloweringPlantAnimatorController;

/// A plant that flowers for a while when it was watered.
class DollhousePlant : public Component, public engine::ContentCheck {
public:
    struct WateringPlace {
        vec3 position{0};
        /// Where the plant is from there.
        Shared::Direction direction = Shared::Direction::Left;
    };

    /// Without a flower; in a locked room it stands still.
    void Init(bool isLocked);
    /// Not while it flowers.
    bool CanWater() const;
    /// So many seconds of full bloom.
    void Water(float floweringTime);
    /// Called once, when the flower that it has now is gone.
    void SetOnWaterPlantCallback(Action callback);

    WateringPlace GetClosestWateringPos(vec3 robotPos) const;
    int SortingOrder() const;

    void Fields(engine::FieldVisitor& field) override;
    void FindFaults(std::vector<std::string>& faults) override;

private:
    Ref<FloweringPlantAnimatorController> animController;
    /// Around it; at least one.
    std::vector<vec3> wateringLocalPosList;
    Ref<engine::SortingGroup> sortingGroup;
};

}
