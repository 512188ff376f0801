#pragma once
#include "tessary/Tessary.h"

namespace Tessary::Shared {

/// Lets a piece of scenery live: clouds pass by and come again from the other side, hills sway by their
/// distance.
class Drift : public Component {
public:
    void Fields(engine::FieldVisitor& field) override;

protected:
    void OnWake() override;
    void OnUpdate() override;

private:
    /// Units a second to the right.
    float speed = 0;
    /// Where what passes by turns up again; 0 for never.
    float wrapWidth = 0;
    /// How far it sways to either side, and how long that takes.
    vec2 sway{0};
    float swayTime = 12;
    /// Degrees a second.
    float turn = 0;

    vec3 home{0};
    float passed = 0;
};

}
