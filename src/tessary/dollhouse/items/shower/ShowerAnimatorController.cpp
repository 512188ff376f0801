#include "tessary/dollhouse/items/shower/ShowerAnimatorController.h"

#include "engine/drawing/ParticleSystem.h"
#include "engine/sound/AudioClip.h"
#include "tessary/shared/audio/AudioObject.h"

namespace Tessary::Dollhouse {

namespace {
const engine::Registered<ShowerAnimatorController> registered{"ShowerAnimatorController"};
}

void ShowerAnimatorController::Fields(engine::FieldVisitor& field) {
    ItemAnimatorController::Fields(field);
    field("offAnimation", offAnimation);
    field("onAnimation", onAnimation);
    field("clickAnimation", clickAnimation);
    field("onLoopSfx", onLoopSfx);
    field("drops", drops);
}

void ShowerAnimatorController::PlayOffAnimation() {
    Silence(water);
    drops->StopEmitting();
    PlayAnimation(offAnimation);
}

void ShowerAnimatorController::PlayOnAnimation() {
    Keep(water, onLoopSfx);
    drops->Play();
    PlayAnimation(onAnimation);
}

void ShowerAnimatorController::PlayClickAnimation(Action callback) {
    Keep(water, onLoopSfx);
    drops->Play();
    PlayAnimation(clickAnimation, std::move(callback));
}

}
