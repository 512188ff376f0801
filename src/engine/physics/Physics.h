#pragma once
#include <limits>
#include <optional>
#include <vector>

#include "engine/drawing/Camera.h"
#include "engine/maths/Maths.h"

namespace engine {

class Collider2D;

/// What the world answers about the things in it. Every answer is right for this instant.
class Physics {
public:
    /// In units a second, each second. Authored falls and throws read it, too.
    static vec3 Gravity();

    /// The 2D colliders that hold a point, triggers included, front-most first by what their objects draw. An
    /// area without a picture lies where the object above it is drawn, and last when that draws nothing
    /// either. `limit` keeps the first ones.
    static std::vector<Collider2D*> CollidersAt(vec2 point,
                                                std::size_t limit = std::numeric_limits<std::size_t>::max());

    /// The same for what a camera sees: the ray meets each collider at the depth of its object.
    static std::vector<Collider2D*> CollidersAlong(
        const Ray& ray, std::size_t limit = std::numeric_limits<std::size_t>::max());

    /// Where a ray first meets the outside of a 3D collider, nothing if it meets none. One that starts inside
    /// or below a surface does not meet that surface.
    static std::optional<vec3> CastRay(const Ray& ray, float length = std::numeric_limits<float>::infinity());
};

}
