#pragma once
#include "tessary/dollhouse/items/DollhouseTappableItemBase.h"

namespace Tessary::Dollhouse {

class MagicBroomAnimatorController;

/// Takes its guest up into the air and back. It needs an `animalParent`, which goes along.
class DollhouseMagicBroom : public DollhouseTappableItemBase {
public:
    void Fields(engine::FieldVisitor& field) override;

protected:
    void OnWake() override;
    Routine Interact(Ref<DollhouseAnimal> animal) override;
    void Rest(DollhouseAnimal& animal) override;

private:
    void TakeSeatAlong();
    /// In so many seconds.
    void Fly(float height, float time);

    Ref<MagicBroomAnimatorController> broomAnimController;
    /// The seat on the broom.
    Ref<SceneObject> broomAnimalTargetPos;
    /// What rises.
    Ref<SceneObject> broomTransform;
    /// In the place of its own when it flies.
    float broomTargetHeight = 0.6f;
    // Seconds.
    float broomFlyUpTime = 1.2f;
    float broomFlyTime = 4;
    float broomFlyDownTime = 1.2f;

    vec3 initBroomTransformLocalPos{0};
    Ref<SceneObject> initAnimalJumpPosParent;
    vec3 initAnimalParentLocalPos{0};
    engine::TweenSlot broomHeight;
};

}
