#pragma once
#include "engine/objects/Component.h"

namespace engine {

/// Lets an object fly and fall by itself. It collides with nothing.
class FallingBody : public Component {
public:
    /// Units a second.
    vec2 velocity{0};
    /// How much of the world's gravity it feels.
    float gravityScale = 1;
    float mass = 1;

    /// While kinematic, only code moves it. It comes to rest when it becomes so.
    void SetKinematic(bool kinematic);
    /// One push: the velocity changes by `impulse` over the mass.
    void Push(vec2 impulse);

    void Fields(FieldVisitor& field) override;

protected:
    void OnEnable() override;
    void OnDisable() override;

private:
    friend struct FallingBodies;
    bool isKinematic = false;
};

}
