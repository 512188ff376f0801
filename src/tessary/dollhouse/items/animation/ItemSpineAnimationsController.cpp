#include "tessary/dollhouse/items/animation/ItemSpineAnimationsController.h"

#include "engine/animation/SkeletonRenderer.h"

namespace Tessary::Dollhouse {

void ItemSpineAnimationsController::Fields(engine::FieldVisitor& field) {
    ItemAnimationsBase::Fields(field);
    field("skeletonAnimation", skeletonAnimation);
}

void ItemSpineAnimationsController::OnWake() {
    animController.emplace(*skeletonAnimation);
}

void ItemSpineAnimationsController::ResetAnimations() {
    animController->ResetTrack(animController->GetTrackByIndex(0));
}

void ItemSpineAnimationsController::Pause() {
    skeletonAnimation->timeScale = 0;
}

void ItemSpineAnimationsController::Resume() {
    skeletonAnimation->timeScale = 1;
}

void ItemSpineAnimationsController::SetSkin(const std::string& skinName) {
    skeletonAnimation->SetSkin(skinName);
    skeletonAnimation->SetSlotsToSetupPose();
    skeletonAnimation->Apply();
}

engine::TrackEntryRef ItemSpineAnimationsController::PlayAnimation(const std::string& name, bool loop,
                                                                   Action onComplete) {
    return animController->PlayAnimation(name, 0, loop, std::move(onComplete));
}

}
