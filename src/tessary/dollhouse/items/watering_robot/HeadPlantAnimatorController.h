#pragma once
#include "tessary/dollhouse/items/animation/ItemAnimatorController.h"

namespace engine {
class ParticleSystem;
}

namespace Tessary::Dollhouse {

class HeadPlantAnimatorController : public ItemAnimatorController {
public:
    /// Calls back when the plant has grown.
    void PlayStartAnimation(Action onComplete);
    /// Calls back when the last leaf has gone, too.
    void PlayEndAnimation(Action callback);

    void Fields(engine::FieldVisitor& field) override;

private:
    Routine WaitForLeaves(Action callback);

    std::string startAnim;
    std::string idleAnim;
    std::string endAnim;
    Sfx startSfx;
    Sfx endSfx;
    Ref<engine::ParticleSystem> idleParticles;
};

}
