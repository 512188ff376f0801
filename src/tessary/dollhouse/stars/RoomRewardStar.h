#pragma once
#include "quillory/base/touch/IClickable.h"
#include "tessary/Tessary.h"

namespace engine {
class Animator;
class ParticleSystem;
class SortingGroup;
}

namespace Tessary::Dollhouse {

class RewardStarManager;

/// A star on the ground. It collects itself after a moment, or at a tap: it rises, spins and flies to its
/// bar.
class RoomRewardStar : public Component, public Quillory::IClickable {
public:
    void AppearOnTheGround(RewardStarManager& newManager, vec3 target);
    /// At once, whatever it is doing; a dropped one does not count.
    void FinalizeCollection(bool collect);

    bool CanClick() const override { return clickable; }
    void OnClickEnd(vec3) override;
    SceneObject& GetTransform() const override { return Object(); }
    int GetPriority() const override { return 3; }

    void Fields(engine::FieldVisitor& field) override;

private:
    Routine Wait(vec3 target);
    Routine Collect();
    Routine Hop(vec3 target);
    Routine Rise();
    Routine FlyToBar();
    Routine Vanish();
    void Spin();

    // Units and degrees a second.
    float flightSpeed = 4;
    float flightAcceleration = 5;
    float appearFlightSpeed = 4;
    float rotationSpeed = 360;
    /// Above the place where it lands.
    float verticalOffset = 0;
    float collectRiseTime = 0.35f;
    float collectRiseHeight = 0.8f;
    /// It spins on the spot for so long.
    float collectParticleDuration = 0.2f;
    Ref<SceneObject> look;
    Ref<engine::SortingGroup> starSortingGroup;
    Ref<engine::Animator> animator;
    Ref<engine::ParticleSystem> trailParticles;
    Ref<engine::ParticleSystem> collectionParticles;

    Ref<RewardStarManager> manager;
    bool clickable = false;
    bool isFinished = false;
    RoutineHandle life;
};

}
