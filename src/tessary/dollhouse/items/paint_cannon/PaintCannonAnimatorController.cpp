#include "tessary/dollhouse/items/paint_cannon/PaintCannonAnimatorController.h"

#include "engine/animation/Animator.h"
#include "engine/sound/AudioClip.h"

namespace Tessary::Dollhouse {

namespace {

const engine::Registered<PaintCannonAnimatorController> registered{
    engine::Registered<PaintCannonAnimatorController>("PaintCannonAnimatorController")
        .Calls("OnCannonAnimationShoot", &PaintCannonAnimatorController::OnCannonAnimationShoot)};

constexpr int SHOOT_ANIM_LAYER = 0;
constexpr int PEDAL_ANIM_LAYER = 2;

}

void PaintCannonAnimatorController::Fields(engine::FieldVisitor& field) {
    ItemAnimatorController::Fields(field);
    field("pedalStartAnimation", pedalStartAnimation);
    field("pedalEndAnimation", pedalEndAnimation);
    field("leftShotAnimation", leftShotAnimation);
    field("rightShotAnimation", rightShotAnimation);
    field("topShotAnimation", topShotAnimation);
    field("bottomShotAnimation", bottomShotAnimation);
    field("pedalSqueezeSFX", pedalSqueezeSFX);
    field("pedalPopSFX", pedalPopSFX);
    field("shootSfx", shootSfx);
}

void PaintCannonAnimatorController::FindFaults(std::vector<std::string>& faults) {
    for (const auto& shot : {leftShotAnimation, rightShotAnimation, topShotAnimation, bottomShotAnimation})
        if (!Calls(shot, "OnCannonAnimationShoot")) faults.push_back(shot + " shoots nothing");
}

void PaintCannonAnimatorController::PlayIdleAnimation() {
    CancelShootAnimation();
    ResetPedalAnimation();
}

void PaintCannonAnimatorController::PlayPedalStartAnimation() {
    PlayAnimation(pedalStartAnimation, PEDAL_ANIM_LAYER);
    PlayRandomSfx(pedalSqueezeSFX);
}

void PaintCannonAnimatorController::PlayPedalEndAnimation() {
    PlayAnimation(pedalEndAnimation, PEDAL_ANIM_LAYER);
    PlayRandomSfx(pedalPopSFX);
}

void PaintCannonAnimatorController::ResetPedalAnimation() {
    PlayAnimation(pedalEndAnimation, PEDAL_ANIM_LAYER, 1);
}

void PaintCannonAnimatorController::PlayShootAnimation(CannonDirection dir,
                                                       engine::Callback<CannonDirection> shootCallback) {
    const std::string* const shots[] = {&leftShotAnimation, &rightShotAnimation, &topShotAnimation,
                                        &bottomShotAnimation};
    onShoot = std::move(shootCallback);
    PlayAnimation(*shots[static_cast<int>(dir)], SHOOT_ANIM_LAYER);
}

bool PaintCannonAnimatorController::IsShooting() const {
    return animator->CurrentState(SHOOT_ANIM_LAYER) != engine::Animator::EmptyState &&
           animator->CurrentShare(SHOOT_ANIM_LAYER) < 1;
}

void PaintCannonAnimatorController::CancelShootAnimation() {
    onShoot = {};
    SetEmptyState(SHOOT_ANIM_LAYER);
}

void PaintCannonAnimatorController::OnCannonAnimationShoot(CannonDirection direction) {
    PlaySfx(shootSfx);
    std::exchange(onShoot, {})(direction);
}

}
