#include "tessary/dollhouse/items/vegetables_room/DinoSaladAnimatorController.h"

#include "engine/sound/AudioClip.h"
#include "tessary/shared/audio/AudioObject.h"

namespace Tessary::Dollhouse {

namespace {
const engine::Registered<DinoSaladAnimatorController> registered{"DinoSaladAnimatorController"};
}

void DinoSaladAnimatorController::Fields(engine::FieldVisitor& field) {
    ItemAnimatorController::Fields(field);
    field("idleAnim", idleAnim);
    field("idleActiveAnim", idleActiveAnim);
    field("dinoAnim", dinoAnim);
    field("idleCountUntilIdleActive", idleCountUntilIdleActive);
    field("dinoSfx", dinoSfx);
}

void DinoSaladAnimatorController::PlayIdleLoopAnimations() {
    Silence(dinoSound);
    PlayAnimation(idleAnim, {this, &DinoSaladAnimatorController::PlayIdleActiveAnimation}, 0,
                  Length(idleAnim) * static_cast<float>(idleCountUntilIdleActive));
}

void DinoSaladAnimatorController::PlayIdleActiveAnimation() {
    PlayAnimation(idleActiveAnim, {this, &DinoSaladAnimatorController::PlayIdleLoopAnimations});
}

void DinoSaladAnimatorController::PlayIdleAnimation() {
    Silence(dinoSound);
    CrossFade(idleAnim);
}

void DinoSaladAnimatorController::PlayDinoAnimation(Action callback) {
    Keep(dinoSound, dinoSfx, false);
    PlayAnimation(dinoAnim, std::move(callback));
}

}
