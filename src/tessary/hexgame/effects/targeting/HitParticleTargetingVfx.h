#pragma once
#include "tessary/effects/TargetingVfxBase.h"

namespace Tessary::HexGame {

class HitParticle;

/// Something flies to every cell, and hits it as it lands.
class HitParticleTargetingVfx : public TargetingVfxBase {
public:
    void Fields(engine::FieldVisitor& field) override;

protected:
    void PlayEffect(TargetingMove move) override;

private:
    HitParticle& Launch(engine::ivec3 cell, float duration, Action onArrival) const;
    Routine WaitForParticles(std::vector<Ref<HitParticle>> particles, Action onEffectEnded);

    Ref<HitParticle> hitParticlePrefab;
    float hitParticleAppearTime = 0;
    /// How high the arcs are.
    vec2 hitParticleYOffseMinMax{0};
    /// Seconds, where the mover doesn't say how long it takes. They include the time to appear.
    vec2 hitParticleMoveDurationMinMax{1};
    float hitParticleHideTime = 0;
};

}
