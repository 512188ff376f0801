#include "tessary/shared/animation/motion/Wobble.h"

#include <numbers>

namespace Tessary::Shared {

namespace {

const engine::Registered<Wobble> registered{"Wobble"};

/// There and back, until it rests.
constexpr float SWINGS = 2.5f;

}

void Wobble::Fields(engine::FieldVisitor& field) {
    Component::Fields(field);
    field("give", give);
    field("turn", turn);
}

void Wobble::Play() {
    if (!swaying.IsRunning()) {
        size = Object().LocalScale();
        angles = Object().LocalAngles();
    }
    swaying = engine::Tween::Value(this, 0.0f, 1.0f, TIME, {this, &Wobble::Sway});
}

void Wobble::Sway(float share) {
    const float rest = (1 - share) * (1 - share);
    const float swing = std::sin(share * SWINGS * 2 * std::numbers::pi_v<float>) * rest;
    Object().SetLocalScale(size * vec3(vec2(1) + give * swing, 1));
    if (turn != 0) Object().SetLocalAngles(angles + vec3(0, 0, turn * swing));
}

void Wobble::OnDisable() {
    if (!swaying.IsRunning()) return;
    swaying.Cancel();
    Sway(1);
}

}
