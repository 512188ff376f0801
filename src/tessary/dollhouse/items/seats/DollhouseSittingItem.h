#pragma once
#include "tessary/dollhouse/items/DollhouseItemBase.h"
#include "tessary/shared/animation/Direction.h"

namespace Tessary::Dollhouse {

/// Something to sit on for a while.
class DollhouseSittingItem : public DollhouseItemBase {
public:
    /// How often a guest repeats what it does there; `max` itself never comes up.
    struct RepeatCount {
        int min = 1;
        int max = 2;

        void Fields(engine::FieldVisitor& field);
    };

    void Fields(engine::FieldVisitor& field) override;

protected:
    void OnWake() override;
    void OnUpdate() override;
    Routine Interact(Ref<DollhouseAnimal> animal) override;
    void Rest(DollhouseAnimal& animal) override;

private:
    /// Where the guest looks.
    Shared::Direction direction = Shared::Direction::Neutral;
    RepeatCount repeatCountMinMax;
    /// Carries the guest along when the seat moves. May be missing.
    Ref<SceneObject> animalParentOffsetTarget;

    vec3 initAnimalParentPos{0};
    vec3 initAnimalParentPosOffset{0};
};

}
