#include "tessary/hexgame/camera/HexGameCameraController.h"

#include <algorithm>

#include "engine/drawing/Camera.h"
#include "engine/time/Random.h"
#include "engine/time/Time.h"
#include "tessary/shared/ui/screen/AspectChangeListener.h"

namespace Tessary::HexGame {

using engine::Ease;
using engine::Tween;
using Shared::UI::AspectChangeListener;

namespace {
const engine::Registered<HexGameCameraController> registered{"HexGameCameraController"};
}

void HexGameCameraController::Fields(engine::FieldVisitor& field) {
    Component::Fields(field);
    field("sceneCamera", sceneCamera);
    field("targetAspect", targetAspect);
    field("targetFieldOfView", targetFieldOfView);
    field("maxTargetFieldOfView", maxTargetFieldOfView);
    field("cameraBottomPos", cameraBottomPos);
}

void HexGameCameraController::OnWake() {
    targetPos = sceneCamera->Object().Position();
}

void HexGameCameraController::OnEnable() {
    Listen(AspectChangeListener::OnAspectChanged, &HexGameCameraController::UpdateFieldOfView);
    UpdateFieldOfView();
}

void HexGameCameraController::UpdateFieldOfView() {
    sceneCamera->fieldOfView = std::clamp(targetFieldOfView * targetAspect / sceneCamera->Aspect(),
                                          targetFieldOfView, maxTargetFieldOfView);
}

void HexGameCameraController::OnUpdate() {
    const vec3 jitter = Jitter();
    sceneCamera->Object().SetPosition(targetPos + cameraOffset + jitter);
}

vec3 HexGameCameraController::Jitter() {
    switch (shakeType) {
        case CameraShakeType::HitBottom:
            return {engine::Random::InSphere().x * shakeAmount, 0, 0};
        case CameraShakeType::Random:
            if (shakeDuration > 0) {
                shakeDuration -= engine::Time::Delta();
                return engine::Random::InSphere() * shakeAmount;
            }
            CancelShake();
            break;
        case CameraShakeType::None:
            break;
    }
    return vec3(0);
}

void HexGameCameraController::SetHitBottomShake(float duration) {
    SetCameraShake(CameraShakeType::HitBottom, cameraBottomPos, duration);
}

void HexGameCameraController::SetCameraShake(CameraShakeType type, float amount, float duration) {
    constexpr float RANDOM_SHAKE_APPEAR_TIME = 0.1f;
    shakeType = type;
    shakeDuration = duration;
    if (type == CameraShakeType::Random) SetShakeAmount(amount, RANDOM_SHAKE_APPEAR_TIME);
    if (type != CameraShakeType::HitBottom) return;

    SetShakeAmount(amount, 0);
    const auto rise = [this, amount, duration] {
        SetCameraOffset({0, amount, 0}, duration, Ease::Linear,
                        {this, &HexGameCameraController::CancelShake});
    };
    SetCameraOffset({0, -amount, 0}, duration, Ease::OutBounce, {this, rise});
}

void HexGameCameraController::SetShakeAmount(float amount, float time) {
    shakeTweenId.Cancel();
    if (time <= 0) {
        shakeAmount = amount;
        return;
    }
    shakeTweenId =
        Tween::Value(this, shakeAmount, amount, time, {this, [this](float value) { shakeAmount = value; }});
}

void HexGameCameraController::SetCameraOffset(vec3 offset, float time, const engine::Easing& ease,
                                              Action callback) {
    cameraOffsetTweenId.Cancel();
    if (time <= 0) {
        cameraOffset = offset;
        return;
    }
    cameraOffsetTweenId =
        Tween::Value(this, cameraOffset, offset, time, {this, [this](vec3 value) { cameraOffset = value; }},
                     {.easing = ease, .onEnd = std::move(callback)});
}

void HexGameCameraController::CancelShake() {
    shakeType = CameraShakeType::None;
    SetShakeAmount(0, 0);
    SetCameraOffset(vec3(0), 0);
}

}
