#pragma once
#include "tessary/dollhouse/items/DollhouseTappableItemBase.h"
#include "tessary/shared/animation/characters/AnimalAnimationsData.h"

namespace Tessary::Dollhouse {

class SurfboardAnimatorController;

/// A board on a wave. It jumps when it is tapped, with or without a surfer.
class DollhouseSurfboard : public DollhouseTappableItemBase {
public:
    void Fields(engine::FieldVisitor& field) override;

protected:
    bool PlaysWithGuest() const override { return true; }
    Routine Interact(Ref<DollhouseAnimal> guest) override;
    void Rest(DollhouseAnimal& guest) override;
    void PlayClickAnimation(Action onEnd) override;
    void PlayIdleAnimation() override;

private:
    void Surf();

    Ref<SurfboardAnimatorController> surfboardAnimController;
    /// Seconds.
    vec2 surfTimeMinMax{5, 9};
    std::vector<Shared::AnimalAnim> surfAnimationsList;
    /// For a jump on the wave.
    std::vector<Shared::AnimalAnim> clickAnimationsList;

    /// While it surfs.
    Ref<DollhouseAnimal> animal;
};

}
