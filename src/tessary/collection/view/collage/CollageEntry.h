#pragma once
#include <string>

#include "engine/objects/routines/Tween.h"
#include "tessary/Tessary.h"

namespace engine {
class Image;
class SkeletonGraphic;
}

namespace Tessary::Collection {

/// A piece of the collage: an animal with what it does there. It is a stitched line until the animal is
/// there; then it is a sticker and bobs.
class CollageEntry : public Component {
public:
    /// The animal's full key.
    const std::string& AnimalKey() const { return animalKey; }
    engine::Image& Renderer() const { return *renderer; }

    void SetUnlocked(bool unlock);
    /// The sticker pops into its place.
    void PlayRevealAnimation();

    // A lifted piece lies above another object, where it is seen, and keeps still. Its place in the collage
    // is kept for it.
    void Lift(SceneObject& above);
    void PutBack();

    void Fields(engine::FieldVisitor& field) override;

protected:
    void OnWake() override;
    void OnUpdate() override;

private:
    // Units, and units a second.
    static constexpr float UNLOCKED_Y_MOVEMENT_RANGE = 10;
    static constexpr float UNLOCK_Y_MOVEMENT_SPEED = 10;
    /// Seconds for a unit of height, so that not all pieces bob together.
    static constexpr float UNLOCKED_MOVEMENT_DELAY_MULT = 0.001f;

    void TryInitialize();

    std::string animalKey;
    /// What the animal does: plays in a loop.
    std::string animation;
    /// With everything below it: the sticker.
    Ref<engine::Image> renderer;
    /// The place that waits for it.
    Ref<engine::Image> lockedRenderer;
    Ref<engine::SkeletonGraphic> animal;

    bool isInitialized = false;
    bool isUnlocked = false;
    float originalYPos = 0;
    float movementDelay = 0;
    bool isMovingUp = false;

    /// Nothing while it lies in its place.
    Ref<SceneObject> home;
    vec3 homePosition{0};
    vec3 homeScale{1};
    engine::TweenSlot popping;
};

}
