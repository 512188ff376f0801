#include "tessary/dollhouse/chest/RewardChestAnimationsController.h"

#include "engine/animation/SkeletonRenderer.h"
#include "tessary/shared/animation/AnimationsHelper.h"

using engine::Ease;
using Tessary::Shared::AnimationsHelper::Scale;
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
    Scale(Object(), scaleTweenId, initScale, time, 0, Ease::OutBack, std::move(callback));
}

void RewardChestAnimationsController::Hide(float time, Action callback) {
    Scale(Object(), scaleTweenId, vec3(0), time, 0, Ease::InBack, std::move(callback));
}

void RewardChestAnimationsController::ScaleDown() {
    Scale(Object(), scaleTweenId, initScale * 0.9f, SCALE_TIME);
}

void RewardChestAnimationsController::ResetScale() {
    Scale(Object(), scaleTweenId, initScale, SCALE_TIME, 0, Ease::OutBack);
}

void RewardChestAnimationsController::PlayIdleAnimation(bool isLeft) {
    animController->PlayAnimation(isLeft ? idleLeftAnim : idleAnim, 0, true);
}

}
