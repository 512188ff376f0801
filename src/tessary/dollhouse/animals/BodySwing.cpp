#include "tessary/dollhouse/animals/BodySwing.h"

#include <algorithm>
#include <cmath>
#include <glm/gtc/constants.hpp>

namespace Tessary::Dollhouse {

namespace {

constexpr float TURN_PER_SPEED = 5;
constexpr float MOST_TURN = 35;
constexpr float STRETCH_PER_SPEED = 0.012f;
constexpr float MOST_STRETCH = 0.12f;
/// A second.
constexpr float LANDING_SQUASH = -5.5f;
/// Springs don't hold longer steps.
constexpr float LONGEST_STEP = 1 / 30.0f;

}

void BodySwing::Spring::Update(float target, float swingsPerSecond, float damping, float seconds) {
    const float rate = glm::two_pi<float>() * swingsPerSecond;
    speed += (rate * rate * (target - value) - 2 * damping * rate * speed) * seconds;
    value += speed * seconds;
}

bool BodySwing::Spring::IsAtRest() const {
    return std::abs(value) < 1e-3f && std::abs(speed) < 1e-2f;
}

void BodySwing::Land() {
    stretch.speed = LANDING_SQUASH;
}

void BodySwing::Update(SceneObject& body, vec2 velocity, float seconds) {
    if (velocity == vec2(0) && turn.IsAtRest() && stretch.IsAtRest()) {
        if (turn.value == 0 && stretch.value == 0) return;
        turn = stretch = {};
    }
    const float step = std::min(seconds, LONGEST_STEP);
    turn.Update(std::clamp(-velocity.x * TURN_PER_SPEED, -MOST_TURN, MOST_TURN), 1.5f, 0.3f, step);
    stretch.Update(std::min(std::abs(velocity.y) * STRETCH_PER_SPEED, MOST_STRETCH), 3, 0.3f, step);

    const float height = 1 + std::clamp(stretch.value, -0.4f, 0.4f);
    const vec3 scale(1 / height, height, 1);
    const engine::quat rotation = engine::FromAngles({0, 0, turn.value});
    const vec3 held(pivot, 0);
    body.SetLocalRotation(rotation);
    body.SetLocalScale(scale);
    body.SetLocalPosition(held - rotation * held);
}

}
