#include "tessary/dollhouse/items/paint_cannon/ShotZones.h"

#include "engine/log/Log.h"
#include "engine/time/Random.h"

using engine::Random;

namespace Tessary::Dollhouse {

void ZoneBounds::Fields(engine::FieldVisitor& field) {
    field("zoneType", zoneType);
    field("weight", weight);
    field("points", points);
}

void DirectionData::Fields(engine::FieldVisitor& field) {
    field("direction", direction);
    field("weight", weight);
    field("startPositionOffset", startPositionOffset);
    field("zones", zones);
}

engine::Bounds ZoneBounds::GetMinMaxBounds() const {
    if (points.empty()) return {};
    engine::Bounds bounds{points.front(), points.front()};
    for (const vec3 point : points) {
        bounds.min = glm::min(bounds.min, point);
        bounds.max = glm::max(bounds.max, point);
    }
    return bounds;
}

bool ZoneBounds::CheckPointWithinBounds(vec3 point) const {
    // A line to the right crosses the outline an odd number of times.
    bool isInside = false;
    for (std::size_t i = 0; i < points.size(); ++i) {
        const vec3 to = points[i];
        const vec3 from = points[i == 0 ? points.size() - 1 : i - 1];
        if ((to.y > point.y) == (from.y > point.y)) continue;
        if (point.x < to.x + (point.y - to.y) * (from.x - to.x) / (from.y - to.y)) isInside = !isInside;
    }
    return isInside;
}

std::optional<vec3> ZoneBounds::PickRandomPoint() const {
    constexpr int MAXIMUM_ATTEMPTS = 1000;
    const auto [min, max] = GetMinMaxBounds();
    for (int attempt = 0; attempt < MAXIMUM_ATTEMPTS; ++attempt) {
        const vec3 point{Random::Float(min.x, max.x), Random::Float(min.y, max.y),
                         Random::Float(min.z, max.z)};
        if (CheckPointWithinBounds(point)) return point;
    }
    engine::Log::Error("Failed to find a valid point within the zone after maximum attempts.");
    return {};
}

}
