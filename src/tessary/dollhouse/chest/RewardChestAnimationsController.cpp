#include "tessary/dollhouse/chest/RewardChestAnimationsController.h"

#include "engine/animation/SkeletonRenderer.h"
#include "tessary/shared/animation/AnimationsHelper.h"

using engine::Ease;
using engine::Tween;
using Tessary::Shared::AnimationsHelper::SCALE_TIME;

namespace Tessary::Dollhouse {

namespace {
const engine::Registered<RewardChestAnimationsController> registered{"RewardChestAnimationsController"};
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

void RewardChestAnimationsController::Hide(float time, Action callback) {
    scaleTweenId =
        Tween::Scale(Object(), vec3(0), time, {.easing = Ease::InBack, .onEnd = std::move(callback)});
}

void RewardChestAnimationsController::ScaleDown() {
    scaleTweenId = Tween::Scale(Object(), initScale * 0.9f, SCALE_TIME);
}

void RewardChestAnimationsController::ResetScale() {
    scaleTweenId = Tween::Scale(Object(), initScale, SCALE_TIME, {.easing = Ease::OutBack});
}

void RewardChestAnimationsController::PlayIdleAnimation(bool isLeft) {
    animController->PlayAnimation(isLeft ? idleLeftAnim : idleAnim, 0, true);
}

}
