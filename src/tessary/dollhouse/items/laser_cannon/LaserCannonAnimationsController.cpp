#include "tessary/dollhouse/items/laser_cannon/LaserCannonAnimationsController.h"

#include "engine/animation/BoneFollower.h"
#include "engine/sound/AudioClip.h"
#include "engine/time/Time.h"
#include "tessary/dollhouse/items/animation/PawArrives.h"
#include "tessary/shared/audio/AudioController.h"

using engine::BoneFollowerMode;
using engine::Time;

namespace Tessary::Dollhouse {

namespace {
const engine::Registered<LaserCannonAnimationsController> registered{"LaserCannonAnimationsController"};
}

void LaserCannonAnimationsController::Fields(engine::FieldVisitor& field) {
    ItemSpineAnimationsController::Fields(field);
    field("idleAnim", idleAnim);
    field("shootAnim", shootAnim);
    field("targetBone", targetBone);
    field("moveToTargetTime", moveToTargetTime);
    field("returnToPositionTime", returnToPositionTime);
    field("moveSfxList", moveSfxList);
    field("shootSfxList", shootSfxList);
    field("returnToPositionSfx", returnToPositionSfx);
    field("shootSfxVolume", shootSfxVolume);
}

void LaserCannonAnimationsController::OnWake() {
    ItemSpineAnimationsController::OnWake();
    initTargetBonePos = targetBone->Object().LocalPosition();
}

void LaserCannonAnimationsController::PlayIdleAnimation() {
    PlayAnimation(idleAnim, true);
}

// --- a shot ------------------------------------------------------------------------------------------

void LaserCannonAnimationsController::Shoot(SceneObject& target, Action onTargetShot) {
    Stop(returning);
    Stop(shooting);
    HitTarget();
    shootTarget = target;
    onHit = std::move(onTargetShot);
    shooting = Run(ShootAt(target));
}

Routine LaserCannonAnimationsController::ShootAt(Ref<SceneObject> target) {
    targetBone->mode = BoneFollowerMode::Override;
    co_await MoveBone(target->Position(), moveToTargetTime);

    const auto shot =
        PlayAnimation(shootAnim, false, {this, &LaserCannonAnimationsController::PlayIdleAnimation});
    const double end = Time::Now() + (shot ? shot->Duration() : 0);
    co_await PawArrives(shot);
    HitTarget();
    co_await Seconds(end - Time::Now());
}

void LaserCannonAnimationsController::HitTarget() {
    if (const auto target = std::exchange(shootTarget, nullptr))
        Shared::AudioController::PlayRandomSoundOnObject(shootSfxList, target.Get(),
                                                         {.spatial = true, .volume = shootSfxVolume});
    std::exchange(onHit, {})();
}

// --- where it aims -----------------------------------------------------------------------------------

void LaserCannonAnimationsController::ReturnToIdle() {
    Stop(returning);
    returning = Run(Return());
}

Routine LaserCannonAnimationsController::Return() {
    co_await engine::Until([this] { return !engine::IsRunning(shooting); });
    if (targetBone->mode == BoneFollowerMode::Follow) co_return;
    PlaySfx(returnToPositionSfx);
    co_await MoveBone(targetBone->Object().Parent()->ToWorld(initTargetBonePos), returnToPositionTime);
    targetBone->mode = BoneFollowerMode::Follow;
}

Routine LaserCannonAnimationsController::MoveBone(vec3 endPosition, float time) {
    SceneObject& bone = targetBone->Object();
    const vec3 start = bone.Position();
    PlayRandomSfx(moveSfxList);
    for (float timer = 0; timer < time;) {
        timer += Time::Delta();
        bone.SetPosition(engine::Mix(start, endPosition, std::min(timer / time, 1.0f)));
        co_await engine::NextFrame;
    }
}

}
