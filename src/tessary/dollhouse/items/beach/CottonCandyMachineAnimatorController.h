#pragma once
#include "tessary/dollhouse/items/animation/ItemAnimatorController.h"

namespace engine {
class ParticleSystem;
}

namespace Tessary::Dollhouse {

class CottonCandyMachineAnimatorController : public ItemAnimatorController {
public:
    void Pause() override;
    void Resume() override;

    void PlayIdleAnimation();
    /// The first callback comes when the candy is ready, the second one when the machine stands still.
    void PlayActiveAnimation(Action onSpawnCottonCandy, Action callback);
    void PlayClickAnimation(Action callback);
    /// Called by its clip.
    void SpawnCottonCandy();

    void Fields(engine::FieldVisitor& field) override;

private:
    std::string idleAnim;
    std::string activeAnim;
    std::string clickAnim;
    Ref<engine::ParticleSystem> idleParticles;
    Sfx activeLoopSfx;

    Action spawnCallback;
    KeptSound activeSound;
};

}
