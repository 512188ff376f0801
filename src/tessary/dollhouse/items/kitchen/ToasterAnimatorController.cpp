#include "tessary/dollhouse/items/kitchen/ToasterAnimatorController.h"

#include "engine/drawing/ParticleSystem.h"
#include "engine/sound/AudioClip.h"
#include "tessary/shared/audio/AudioObject.h"

namespace Tessary::Dollhouse {

namespace {
const engine::Registered<ToasterAnimatorController> registered{"ToasterAnimatorController"};
}

void ToasterAnimatorController::Fields(engine::FieldVisitor& field) {
    ItemAnimatorController::Fields(field);
    field("idleAnimation", idleAnimation);
    field("turnOnAnimation", turnOnAnimation);
    field("foodShootAnimation", foodShootAnimation);
    field("turnOnSfx", turnOnSfx);
    field("toastingLoopSfx", toastingLoopSfx);
    field("foodShootSfx", foodShootSfx);
    field("steam", steam);
}

void ToasterAnimatorController::PlayIdleAnimation() {
    CoolDown();
    PlayAnimation(idleAnimation);
}

float ToasterAnimatorController::PlayTurnOnAnimation() {
    PlaySfx(turnOnSfx);
    Keep(toastingSound, toastingLoopSfx);
    steam->Play();
    PlayAnimation(turnOnAnimation);
    return Length(turnOnAnimation);
}

float ToasterAnimatorController::PlayFoodShootAnimation() {
    CoolDown();
    PlaySfx(foodShootSfx);
    PlayAnimation(foodShootAnimation);
    return Length(foodShootAnimation);
}

void ToasterAnimatorController::CoolDown() {
    Silence(toastingSound);
    steam->StopEmitting();
}

}
