#pragma once
#include <vector>

#include "engine/objects/Component.h"

namespace engine {

/// A smooth way through points that are relative to its object. Where on it something is, is told by the
/// share of its length, from 0 at the first point to 1 at the last.
class Spline : public Component {
public:
    /// In the world. The ends hold beyond the ends.
    vec3 PositionAt(float share) const;
    /// In the world, of length 1; to the right where there is no way.
    vec3 DirectionAt(float share) const;

    struct Place {
        vec3 position;
        float share;
    };
    /// The place on the way that is nearest to a point of the world.
    Place Nearest(vec3 point) const;

    void Fields(FieldVisitor& field) override;

private:
    /// One of many points so close to each other that the way between them is straight.
    struct Waypoint {
        vec3 position;
        vec3 direction;
        float share;
    };
    std::span<const Waypoint> Waypoints() const;
    /// Interpolated, and still relative to the object.
    Waypoint At(float share) const;

    std::vector<vec3> points;
    /// Made from the points when first asked for.
    mutable std::vector<Waypoint> waypoints;
};

}
