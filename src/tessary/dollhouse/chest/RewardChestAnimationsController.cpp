#include "tessary/dollhouse/chest/RewardChestAnimationsController.h"

#include "engine/animation/SkeletonRenderer.h"

using engine::Ease;
using engine::Tween;

namespace Tessary::Dollhouse {

namespace {

const engine::Registered<RewardChestAnimationsController> registered{"RewardChestAnimationsController"};

/// In which it gives way and springs back.
constexpr float PRESS_TIME = 0.25f;

}

void RewardChestAnimationsController::Fields(engine::FieldVisitor& field) {
    Component::Fields(field);
    field("skeletonAnimation", skeletonAnimation);
    field("idleAnim", idleAnim);
    field("idleLeftAnim", idleLeftAnim);
}

void RewardChestAnimationsController::Init() {
    animController.emplace(*skeletonAnimation);
    initScale = Object().LocalScale();
}

void RewardChestAnimationsController::Show(float time, Action callback) {
    scaleTweenId =
        Tween::Scale(Object(), initScale, time, {.easing = Ease::OutBack, .onEnd = std::move(callback)});
}

void RewardChestAnimationsController::Hide(float time) {
    scaleTweenId = Tween::Scale(Object(), vec3(0), time, {.easing = Ease::InBack});
}

void RewardChestAnimationsController::ScaleDown() {
    scaleTweenId = Tween::Scale(Object(), initScale * 0.9f, PRESS_TIME);
}

void RewardChestAnimationsController::ResetScale() {
    scaleTweenId = Tween::Scale(Object(), initScale, PRESS_TIME, {.easing = Ease::OutBack});
}

void RewardChestAnimationsController::PlayIdleAnimation(bool isLeft) {
    animController->PlayAnimation(isLeft ? idleLeftAnim : idleAnim, 0, true);
}

}
