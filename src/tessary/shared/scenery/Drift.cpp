#include "tessary/shared/scenery/Drift.h"

#include <numbers>

#include "engine/time/Time.h"

namespace Tessary::Shared {

namespace {
const engine::Registered<Drift> registered{"Drift"};
}

void Drift::Fields(engine::FieldVisitor& field) {
    Component::Fields(field);
    field("speed", speed);
    field("wrapWidth", wrapWidth);
    field("sway", sway);
    field("swayTime", swayTime);
    field("turn", turn);
}

void Drift::OnWake() {
    home = Object().LocalPosition();
}

void Drift::OnUpdate() {
    passed += engine::Time::Delta();
    const float phase = std::sin(passed / swayTime * 2 * std::numbers::pi_v<float>);
    vec3 place = home + vec3(sway * phase, 0);
    place.x += speed * passed;
    if (wrapWidth > 0) place.x -= wrapWidth * std::floor(place.x / wrapWidth + 0.5f);
    Object().SetLocalPosition(place);
    if (turn != 0) Object().SetLocalAngles({0, 0, turn * passed});
}

}
