#include "tessary/dollhouse/items/beach/SurfboardAnimatorController.h"

#include "engine/sound/AudioClip.h"
#include "tessary/shared/audio/AudioObject.h"

namespace Tessary::Dollhouse {

namespace {
const engine::Registered<SurfboardAnimatorController> registered{"SurfboardAnimatorController"};
}

void SurfboardAnimatorController::Fields(engine::FieldVisitor& field) {
    ItemAnimatorController::Fields(field);
    field("idleAnimation", idleAnimation);
    field("activeAnimation", activeAnimation);
    field("clickAnimation", clickAnimation);
    field("idleLoopSfx", idleLoopSfx);
    field("jumpOnSfx", jumpOnSfx);
    field("activeLoopSfx", activeLoopSfx);
    field("activeLoopSfxFadeInTime", activeLoopSfxFadeInTime);
}

void SurfboardAnimatorController::Pause() {
    ItemAnimatorController::Pause();
    Silence(water);
}

void SurfboardAnimatorController::PlayIdleAnimation() {
    Keep(water, idleLoopSfx);
    CrossFade(idleAnimation);
}

void SurfboardAnimatorController::PlayActiveAnimation(bool playJumpOnSfx) {
    if (playJumpOnSfx) PlaySfx(jumpOnSfx);
    Keep(water, activeLoopSfx, true, activeLoopSfxFadeInTime);
    CrossFade(activeAnimation);
}

void SurfboardAnimatorController::PlayClickAnimation(Action callback) {
    Silence(water);
    PlaySfx(jumpOnSfx);
    CrossFade(clickAnimation, std::move(callback));
}

}
