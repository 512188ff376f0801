/*
 * Draws a smooth curve through a list of points and answers questions about it by share of its
 * length. Waypoints samples the curve into a table in the object's own space and reuses it while
 * it is not empty. The other methods read that table and apply the object's transform when asked,
 * so moving the object needs no new samples.
 */
#include "engine/animation/Spline.h"

#include <glm/geometric.hpp>

#include "engine/authored/Fields.h"
#include "engine/objects/SceneObject.h"

namespace engine {

namespace {

const Registered<Spline> registered{"Spline"};

constexpr int WaypointsBetweenPoints = 32;

/// A curve from `b` to `c` that comes from `a` and goes on to `d`. The time between two points is the root of
/// their distance, so that it makes no loops however unevenly they lie.
struct Bend {
    vec3 a, b, c, d;

    // Blends in three rounds, from pairs of points down to one. A share of 0 gives `b` and 1 gives
    // `c`, so neighbouring bends meet. Neighbouring points must differ, or a time span of 0 would
    // be divided by.
    vec3 At(float share) const {
        const float bTime = Time(a, b), cTime = bTime + Time(b, c), dTime = cTime + Time(c, d);
        const float time = Mix(bTime, cTime, share);
        const auto between = [=](vec3 from, float fromTime, vec3 to, float toTime) {
            return Mix(from, to, (time - fromTime) / (toTime - fromTime));
        };
        const vec3 ab = between(a, 0, b, bTime), bc = between(b, bTime, c, cTime),
                   cd = between(c, cTime, d, dTime);
        return between(between(ab, 0, bc, cTime), bTime, between(bc, bTime, cd, dTime), cTime);
    }
    // Distances of 4 and 9 take times of 2 and 3.
    static float Time(vec3 from, vec3 to) { return std::sqrt(glm::distance(from, to)); }
};

vec3 UnitOf(vec3 way) {
    const float length = glm::length(way);
    // Something without length gets the x axis instead of a division by 0.
    return length > 0 ? way / length : vec3(1, 0, 0);
}

}

void Spline::Fields(FieldVisitor& field) {
    Component::Fields(field);
    field("points", points);
}

std::span<const Spline::Waypoint> Spline::Waypoints() const {
    if (!waypoints.empty()) return waypoints;
    std::vector<vec3> knots = points;
    // Removes only repeats that follow each other, which would give a time span of 0; a curve may
    // still come back to an earlier point.
    knots.erase(std::unique(knots.begin(), knots.end(), [](vec3 a, vec3 b) { return AreSame(a, b); }),
                knots.end());
    if (knots.empty()) knots.emplace_back(0);

    // Until the loop at the end, `share` holds the length travelled so far.
    waypoints.push_back({knots.front(), {}, 0});
    for (std::size_t i = 0; i + 1 < knots.size(); ++i) {
        const vec3 from = knots[i], to = knots[i + 1];
        // The ends lack a neighbour, so the other point is mirrored: from 0 to 10, the curve comes
        // from -10 and goes on to 20.
        const Bend bend{i > 0 ? knots[i - 1] : from * 2.0f - to, from, to,
                        i + 2 < knots.size() ? knots[i + 2] : to * 2.0f - from};
        for (int step = 1; step <= WaypointsBetweenPoints; ++step) {
            const vec3 next = bend.At(static_cast<float>(step) / WaypointsBetweenPoints);
            waypoints.push_back(
                {next, {}, waypoints.back().share + glm::distance(waypoints.back().position, next)});
        }
    }
    const float length = waypoints.back().share;
    for (std::size_t i = 0; i < waypoints.size(); ++i) {
        if (length > 0) waypoints[i].share /= length;
        // Runs from the waypoint before to the one after; at either end the waypoint itself stands
        // in for the missing one.
        waypoints[i].direction = UnitOf(waypoints[std::min(i + 1, waypoints.size() - 1)].position -
                                        waypoints[i > 0 ? i - 1 : 0].position);
    }
    return waypoints;
}

Spline::Waypoint Spline::At(float share) const {
    const auto all = Waypoints();
    const auto next = std::ranges::lower_bound(all, share, {}, &Waypoint::share);
    // Shares up to 0 give the start and those beyond the last give the end. In between, the
    // waypoint before lies strictly below `share`, so the division has a span to work with.
    if (next == all.begin()) return all.front();
    if (next == all.end()) return all.back();
    const Waypoint& last = *(next - 1);
    const float part = (share - last.share) / (next->share - last.share);
    return {Mix(last.position, next->position, part), Mix(last.direction, next->direction, part), share};
}

vec3 Spline::PositionAt(float share) const {
    return Object().ToWorld(At(share).position);
}

vec3 Spline::DirectionAt(float share) const {
    // The 0 leaves out the object's position. Blending and scaling change the length, so it is
    // made 1 again.
    return UnitOf(vec3(Object().World() * vec4(At(share).direction, 0)));
}

// Measures in world space, because an uneven scale can change which part of the curve is nearest.
Spline::Place Spline::Nearest(vec3 point) const {
    const auto all = Waypoints();
    const mat4& world = Object().World();
    vec3 from = vec3(world * vec4(all.front().position, 1));
    Place nearest{from, 0};
    for (std::size_t i = 1; i < all.size(); ++i) {
        const vec3 to = vec3(world * vec4(all[i].position, 1));
        const vec3 way = to - from;
        const float squared = glm::dot(way, way);
        // The point's foot on this stretch, kept between its ends: 1 along a stretch of 4 gives 4
        // / 16 = 0.25.
        const float part = squared > 0 ? std::clamp(glm::dot(point - from, way) / squared, 0.0f, 1.0f) : 0;
        const vec3 candidate = from + way * part;
        if (glm::distance(candidate, point) < glm::distance(nearest.position, point))
            nearest = {candidate, Mix(all[i - 1].share, all[i].share, part)};
        from = to;
    }
    return nearest;
}

}
