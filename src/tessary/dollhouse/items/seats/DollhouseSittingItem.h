#pragma once
#include "tessary/dollhouse/items/animation/Repetition.h"
#include "tessary/dollhouse/items/DollhouseItemBase.h"
#include "tessary/shared/animation/Direction.h"

namespace engine {
class AudioClip;
}

namespace Tessary::Dollhouse {

/// Something to sit on for a while.
class DollhouseSittingItem : public DollhouseItemBase {
public:
    void Fields(engine::FieldVisitor& field) override;

protected:
    bool PlaysWithGuest() const override { return true; }
    void OnWake() override;
    void OnUpdate() override;
    Routine Interact(Ref<DollhouseAnimal> animal) override;
    void Rest(DollhouseAnimal& animal) override;

private:
    /// Where the guest looks.
    Shared::Direction direction = Shared::Direction::Neutral;
    /// Of what it does there.
    RepeatCount repeatCountMinMax;
    /// Carries the guest along when the seat moves. May be missing.
    Ref<SceneObject> animalParentOffsetTarget;
    Asset<engine::AudioClip> sitSfx;

    vec3 initAnimalParentPos{0};
    vec3 initAnimalParentPosOffset{0};
};

}
