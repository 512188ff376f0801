#pragma once
#include "tessary/dollhouse/items/DollhouseItemBase.h"

namespace engine {
class AudioClip;
class SpriteRenderer;
}

namespace Tessary::Dollhouse {

/// How animals change rooms and floors. One visit leads in, and one of another door out again; an animal that
/// comes from inside takes the way out.
class DollhouseDoor : public DollhouseItemBase {
public:
    /// The last visit led in.
    bool WasEntering() const { return wasEntering; }

    bool IsDoor() const override { return true; }
    bool HasHiddenGuest() const override { return wasEntering; }
    vec3 HintPosition() const override { return Object().Position(); }

    void Fields(engine::FieldVisitor& field) override;

protected:
    void OnWake() override;
    Routine Interact(Ref<DollhouseAnimal> animal) override;
    void Rest(DollhouseAnimal& animal) override;

private:
    engine::TweenId MoveLeaf(bool open);
    /// Grows or shrinks on the way.
    Routine Walk(Ref<DollhouseAnimal> animal, vec3 end, float endScale);
    /// Among the parts of the door, so that the leaf can cover the animal.
    void HideBehindLeaf(DollhouseAnimal& animal, bool hide);

    /// In the door's own space.
    vec3 animalTargetLocalPos{0};
    /// Seconds of the way in or out.
    float animalEnterTime = 1;
    float animalTargetScaleMultiplier = 1;
    Ref<engine::SpriteRenderer> doorRenderer;
    bool openTowardsRight = false;
    /// How far the leaf moves, in its widths.
    float doorWidthFraction = 1;
    Asset<engine::AudioClip> openSfx;
    Asset<engine::AudioClip> closeSfx;
    float sfxVolume = 1;

    vec3 initDoorScale{1};
    vec3 initDoorLocalPos{0};
    vec3 openDoorLocalPos{0};
    engine::TweenSlot leafMoving;
    engine::TweenSlot leafTurning;
    bool isOpen = false;
    bool wasEntering = false;
};

}
