#pragma once
#include "tessary/dollhouse/items/animation/ItemSpineAnimationsController.h"

namespace engine {
class BoneFollower;
}

namespace Tessary::Dollhouse {

/// The cannon flies to where it aims, shoots, and flies home when nobody needs it any more.
class LaserCannonAnimationsController : public ItemSpineAnimationsController {
public:
    void PlayIdleAnimation() override;
    /// Calls back when it has hit. A next shot hurries this one, which then hits at once.
    void Shoot(SceneObject& target, Action onTargetShot);
    /// When the last shot is over.
    void ReturnToIdle();

    void Fields(engine::FieldVisitor& field) override;

protected:
    void OnWake() override;

private:
    Routine ShootAt(Ref<SceneObject> target);
    void HitTarget();
    Routine Return();
    Routine MoveBone(vec3 endPosition, float time);

    std::string idleAnim;
    std::string shootAnim;
    /// Leads the bone that aims, or follows it.
    Ref<engine::BoneFollower> targetBone;
    // Seconds.
    float moveToTargetTime = 0.3f;
    float returnToPositionTime = 0.5f;
    SfxList moveSfxList;
    SfxList shootSfxList;
    Sfx returnToPositionSfx;
    float shootSfxVolume = 1;

    vec3 initTargetBonePos{0};
    RoutineHandle shooting;
    RoutineHandle returning;
    /// Until it is hit.
    Ref<SceneObject> shootTarget;
    Action onHit;
};

}
