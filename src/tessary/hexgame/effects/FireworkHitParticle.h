#pragma once
#include "tessary/hexgame/effects/HitParticle.h"

namespace Tessary::HexGame {

/// Turns along its way.
class FireworkHitParticle : public HitParticle {
public:
    void MoveParabola(vec3 startPos, vec3 endPos, float yOffset, float fraction) override;

    void Fields(engine::FieldVisitor& field) override;

private:
    Ref<SceneObject> rocketPivot;
    Ref<SceneObject> smokeParticles;
    /// Degrees from a flight to the right to how it was drawn.
    float rotationOffset = 0;
};

}
