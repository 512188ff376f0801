#pragma once
#include "tessary/Tessary.h"

namespace Tessary::Dollhouse {

/// How a body gives way when it is moved through the air: it swings below the finger that holds it, stretches
/// as it flies and is squashed where it lands.
class BodySwing {
public:
    /// From now on it turns about this point, which lies so far from its feet.
    void HangFrom(vec2 newPivot) { pivot = newPivot; }
    void Land();
    /// `velocity` is that of the whole animal in the air, 0 for one that stands.
    void Update(SceneObject& body, vec2 velocity, float seconds);

private:
    /// Springs back to its target, and beyond.
    struct Spring {
        float value = 0;
        float speed = 0;

        void Update(float target, float swingsPerSecond, float damping, float seconds);
        bool IsAtRest() const;
    };

    vec2 pivot{0};
    /// Degrees.
    Spring turn;
    /// The share by which it is higher than usual.
    Spring stretch;
};

}
