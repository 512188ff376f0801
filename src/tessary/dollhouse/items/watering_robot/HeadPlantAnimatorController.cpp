#include "tessary/dollhouse/items/watering_robot/HeadPlantAnimatorController.h"

#include "engine/drawing/ParticleSystem.h"
#include "engine/sound/AudioClip.h"

namespace Tessary::Dollhouse {

namespace {
const engine::Registered<HeadPlantAnimatorController> registered{"HeadPlantAnimatorController"};
}

void HeadPlantAnimatorController::Fields(engine::FieldVisitor& field) {
    ItemAnimatorController::Fields(field);
    field("startAnim", startAnim);
    field("idleAnim", idleAnim);
    field("endAnim", endAnim);
    field("startSfx", startSfx);
    field("endSfx", endSfx);
    field("idleParticles", idleParticles);
}

void HeadPlantAnimatorController::PlayStartAnimation(Action onComplete) {
    PlaySfx(startSfx);
    PlayAnimation(startAnim, {this, [this, onComplete] {
                                  onComplete();
                                  idleParticles->Play();
                                  PlayAnimation(idleAnim);
                              }});
}

void HeadPlantAnimatorController::PlayEndAnimation(Action callback) {
    PlaySfx(endSfx);
    idleParticles->StopEmitting();
    PlayAnimation(endAnim, {this, [this, callback] { Run(WaitForLeaves(callback)); }});
}

Routine HeadPlantAnimatorController::WaitForLeaves(Action callback) {
    co_await engine::Until([this] { return !idleParticles->IsPlaying(); });
    callback();
}

}
