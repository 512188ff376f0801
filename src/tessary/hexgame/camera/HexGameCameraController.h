#pragma once
#include "engine/objects/routines/Tween.h"
#include "tessary/Tessary.h"

namespace engine {
class Camera;
}

namespace Tessary::HexGame {

enum class CameraShakeType { None, Random, HitBottom };

/// The camera over the board. It shows the whole width of the board on every screen, and shakes.
class HexGameCameraController : public Component {
public:
    engine::Camera& SceneCamera() const { return *sceneCamera; }

    /// Something has hit the board: the camera bounces down and comes up again, in `duration` seconds each.
    void SetHitBottomShake(float duration);
    void SetCameraShake(CameraShakeType type, float amount, float duration);
    void SetShakeAmount(float amount, float time);
    /// Without a positive time it is set at once and nobody is called.
    void SetCameraOffset(vec3 offset, float time, const engine::Easing& ease = {}, Action callback = {});
    void CancelShake();

    void UpdateFieldOfView();

    void Fields(engine::FieldVisitor& field) override;

protected:
    void OnWake() override;
    void OnEnable() override;
    void OnUpdate() override;

private:
    vec3 Jitter();

    Ref<engine::Camera> sceneCamera;
    /// Width to height of the screens that have the field of view below. Narrower ones get more, up to the
    /// most.
    float targetAspect = 16 / 9.0f;
    float targetFieldOfView = 25;
    float maxTargetFieldOfView = 35;
    /// How deep it bounces, in world units.
    float cameraBottomPos = 0.1f;

    CameraShakeType shakeType = CameraShakeType::None;
    vec3 targetPos{0};
    vec3 cameraOffset{0};
    float shakeAmount = 0;
    float shakeDuration = 0;
    engine::TweenSlot shakeTweenId;
    engine::TweenSlot cameraOffsetTweenId;
};

}
