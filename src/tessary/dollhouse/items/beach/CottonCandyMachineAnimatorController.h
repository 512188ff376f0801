#pragma once
#include "engine/objects/authored/ContentCheck.h"
#include "tessary/dollhouse/items/animation/ItemAnimatorController.h"

namespace engine {
class ParticleSystem;
}

namespace Tessary::Dollhouse {

class CottonCandyMachineAnimatorController : public ItemAnimatorController,
                                             public ItemClickAnimations,
                                             public engine::ContentCheck {
public:
    void Pause() override;
    void Resume() override;

    void PlayIdleAnimation() override;
    /// The first callback comes when the candy is ready, the second one when the machine stands still.
    void PlayActiveAnimation(Action onSpawnCottonCandy, Action callback);
    void PlayClickAnimation(Action callback) override;
    /// Called by its clip.
    void SpawnCottonCandy();

    void Fields(engine::FieldVisitor& field) override;
    void FindFaults(std::vector<std::string>& faults) override;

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
