#pragma once
#include <optional>
#include <vector>

#include "engine/time/Random.h"
#include "tessary/dollhouse/items/paint_cannon/PaintCannonAnimatorController.h"

namespace Tessary::Dollhouse {

enum class CannonZoneType { Floor, Wall };

/// A patch of floor or wall that paint can hit.
struct ZoneBounds {
    CannonZoneType zoneType = CannonZoneType::Floor;
    int weight = 1;
    /// Its outline.
    std::vector<vec3> points;

    engine::Bounds GetMinMaxBounds() const;
    /// Seen from the front.
    bool CheckPointWithinBounds(vec3 point) const;
    /// Nothing, and a line in the log, for a zone without an inside.
    std::optional<vec3> PickRandomPoint() const;

    void Fields(engine::FieldVisitor& field);
};

/// What the cannon can hit when its barrel points to one side.
struct DirectionData {
    CannonDirection direction = CannonDirection::Left;
    int weight = 1;
    /// Where the ball leaves the barrel, from the cannon.
    vec3 startPositionOffset{0};
    std::vector<ZoneBounds> zones;

    void Fields(engine::FieldVisitor& field);
};

/// Each with a chance that is its share of all weights. Nothing when nobody weighs anything.
template <class Weighed>
const Weighed* PickByWeight(const std::vector<Weighed>& candidates) {
    int sum = 0;
    for (const auto& candidate : candidates) sum += candidate.weight;
    int rest = engine::Random::Int(0, sum);
    for (const auto& candidate : candidates) {
        rest -= candidate.weight;
        if (rest < 0) return &candidate;
    }
    return nullptr;
}

}
