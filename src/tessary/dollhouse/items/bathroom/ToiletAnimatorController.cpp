#include "tessary/dollhouse/items/bathroom/ToiletAnimatorController.h"

#include "engine/drawing/ParticleSystem.h"
#include "engine/sound/AudioClip.h"
#include "engine/time/Random.h"
#include "tessary/shared/audio/AudioObject.h"

namespace Tessary::Dollhouse {

namespace {
const engine::Registered<ToiletAnimatorController> registered{"ToiletAnimatorController"};
}

void ToiletAnimatorController::Fields(engine::FieldVisitor& field) {
    ItemAnimatorController::Fields(field);
    field("idleAnimation", idleAnimation);
    field("closeCurtainAnimation", closeCurtainAnimation);
    field("openCurtainAnimation", openCurtainAnimation);
    field("flushAnimation", flushAnimation);
    field("clickAnimation", clickAnimation);
    field("toiletParticles", toiletParticles);
    field("toiletParticlesSfx", toiletParticlesSfx);
    field("closeCurtainSfx", closeCurtainSfx);
    field("openCurtainSfx", openCurtainSfx);
    field("flushSfx", flushSfx);
}

void ToiletAnimatorController::PlayIdleAnimation() {
    PlayAnimation(idleAnimation);
}

void ToiletAnimatorController::PlayCloseCurtainsAnimation() {
    PlayAnimation(closeCurtainAnimation);
    PlaySfx(closeCurtainSfx);
}

void ToiletAnimatorController::PlayFlushAnimation() {
    PlayAnimation(flushAnimation);
    PlaySfx(flushSfx);
}

float ToiletAnimatorController::PlayOpenCurtainsAnimation() {
    PlayAnimation(openCurtainAnimation);
    PlaySfx(openCurtainSfx);
    return Length(openCurtainAnimation);
}

void ToiletAnimatorController::PlayClickAnimation(Action callback) {
    PlayAnimation(clickAnimation, std::move(callback));
}

void ToiletAnimatorController::ControlToiletParticles(bool play) {
    Silence(particlesSound);
    if (!play) return toiletParticles->StopEmitting();
    toiletParticles->Play();
    if (!toiletParticlesSfx.empty()) Keep(particlesSound, engine::Random::Pick(toiletParticlesSfx));
}

}
