#pragma once
#include "engine/objects/routines/Tween.h"
#include "tessary/Tessary.h"

namespace Tessary::Shared {

/// Lets its object give way as if a finger pressed it, and spring back. It begins and ends at the size and
/// the angle that the object has.
class Wobble : public Component {
public:
    static constexpr float TIME = 0.6f;

    /// Begins anew when it still wobbles.
    void Play();

    void Fields(engine::FieldVisitor& field) override;

protected:
    void OnDisable() override;

private:
    void Sway(float share);

    /// By which share it grows to the side and upwards when it gives way. What hangs or flies can turn, too,
    /// by so many degrees.
    vec2 give{0.1f, -0.16f};
    float turn = 0;

    vec3 size{1};
    vec3 angles{0};
    engine::TweenSlot swaying;
};

}
