#include "tessary/hexgame/effects/FireworkHitParticle.h"

#include <cmath>

namespace Tessary::HexGame {

namespace {
const engine::Registered<FireworkHitParticle> registered{"FireworkHitParticle"};
}

void FireworkHitParticle::Fields(engine::FieldVisitor& field) {
    HitParticle::Fields(field);
    field("rocketPivot", rocketPivot);
    field("smokeParticles", smokeParticles);
    field("rotationOffset", rotationOffset);
}

void FireworkHitParticle::MoveParabola(vec3 startPos, vec3 endPos, float yOffset, float fraction) {
    const vec3 before = Object().Position();
    HitParticle::MoveParabola(startPos, endPos, yOffset, fraction);
    const vec3 step = Object().Position() - before;
    // A step of nothing has no direction.
    if (vec2(step) == vec2(0)) return;
    const float degrees = glm::degrees(std::atan2(step.y, step.x)) + rotationOffset;
    if (rocketPivot) rocketPivot->SetRotation(engine::FromAngles({0, 0, degrees}));
    if (smokeParticles) smokeParticles->SetRotation(engine::FromAngles({0, 0, degrees}));
}

}
