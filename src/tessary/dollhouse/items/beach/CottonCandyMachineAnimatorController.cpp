#include "tessary/dollhouse/items/beach/CottonCandyMachineAnimatorController.h"

#include "engine/drawing/ParticleSystem.h"
#include "engine/sound/AudioClip.h"
#include "tessary/shared/audio/AudioObject.h"

namespace Tessary::Dollhouse {

namespace {
const engine::Registered<CottonCandyMachineAnimatorController> registered{
    engine::Registered<CottonCandyMachineAnimatorController>("CottonCandyMachineAnimatorController")
        .Calls("SpawnCottonCandy", &CottonCandyMachineAnimatorController::SpawnCottonCandy)};
}

void CottonCandyMachineAnimatorController::Fields(engine::FieldVisitor& field) {
    ItemAnimatorController::Fields(field);
    field("idleAnim", idleAnim);
    field("activeAnim", activeAnim);
    field("clickAnim", clickAnim);
    field("idleParticles", idleParticles);
    field("activeLoopSfx", activeLoopSfx);
}

void CottonCandyMachineAnimatorController::FindFaults(std::vector<std::string>& faults) {
    if (!Calls(activeAnim, "SpawnCottonCandy")) faults.push_back("the candy never comes out of the machine");
}

void CottonCandyMachineAnimatorController::Pause() {
    ItemAnimatorController::Pause();
    idleParticles->StopEmitting();
}

void CottonCandyMachineAnimatorController::Resume() {
    ItemAnimatorController::Resume();
    idleParticles->Play();
}

void CottonCandyMachineAnimatorController::PlayIdleAnimation() {
    Silence(activeSound);
    PlayAnimation(idleAnim);
}

void CottonCandyMachineAnimatorController::PlayActiveAnimation(Action onSpawnCottonCandy, Action callback) {
    spawnCallback = std::move(onSpawnCottonCandy);
    Keep(activeSound, activeLoopSfx);
    PlayAnimation(activeAnim, std::move(callback));
}

void CottonCandyMachineAnimatorController::PlayClickAnimation(Action callback) {
    Silence(activeSound);
    PlayAnimation(clickAnim, std::move(callback));
}

void CottonCandyMachineAnimatorController::SpawnCottonCandy() {
    std::exchange(spawnCallback, {})();
}

}
