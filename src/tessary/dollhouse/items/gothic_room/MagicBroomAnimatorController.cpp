#include "tessary/dollhouse/items/gothic_room/MagicBroomAnimatorController.h"

#include "engine/drawing/ParticleSystem.h"
#include "engine/sound/AudioClip.h"
#include "tessary/shared/audio/AudioObject.h"

namespace Tessary::Dollhouse {

namespace {
const engine::Registered<MagicBroomAnimatorController> registered{"MagicBroomAnimatorController"};
}

void MagicBroomAnimatorController::Fields(engine::FieldVisitor& field) {
    ItemAnimatorController::Fields(field);
    field("idleAnim", idleAnim);
    field("levitateAnim", levitateAnim);
    field("clickAnim", clickAnim);
    field("flyLoopSfx", flyLoopSfx);
    field("flyParticles", flyParticles);
}

void MagicBroomAnimatorController::PlayIdleAnimation() {
    Silence(flySound);
    flyParticles->StopEmitting();
    CrossFade(idleAnim);
}

void MagicBroomAnimatorController::PlayLevitateAnimation(float crossFadeTime) {
    Keep(flySound, flyLoopSfx);
    flyParticles->Play();
    CrossFade(levitateAnim, crossFadeTime);
}

void MagicBroomAnimatorController::PlayClickAnimation(Action callback) {
    CrossFade(clickAnim, std::move(callback));
}

}
