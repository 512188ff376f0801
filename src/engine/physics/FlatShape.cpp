#include "engine/physics/FlatShape.h"

#include <box2d/b2_distance.h>

#include <algorithm>

namespace engine {

namespace {

/// Shapes that touch, overlap.
constexpr float Touching = 1e-5f;

static_assert(sizeof(vec2) == sizeof(b2Vec2));

float Distance(std::span<const vec2> a, std::span<const vec2> b) {
    b2DistanceInput input;
    input.proxyA.Set(reinterpret_cast<const b2Vec2*>(a.data()), static_cast<int32>(a.size()), 0);
    input.proxyB.Set(reinterpret_cast<const b2Vec2*>(b.data()), static_cast<int32>(b.size()), 0);
    input.transformA.SetIdentity();
    input.transformB.SetIdentity();
    input.useRadii = false;
    b2SimplexCache cache;
    cache.count = 0;
    b2DistanceOutput output;
    b2Distance(&output, &cache, &input);
    return output.distance;
}

float Cross(vec2 a, vec2 b) {
    return a.x * b.y - a.y * b.x;
}

/// Above 0 when the way from a over b to c turns left.
float Turn(vec2 a, vec2 b, vec2 c) {
    return Cross(b - a, c - b);
}

bool IsInside(vec2 point, vec2 a, vec2 b, vec2 c) {
    return Turn(a, b, point) >= 0 && Turn(b, c, point) >= 0 && Turn(c, a, point) >= 0;
}

/// A convex corner whose triangle holds no other corner of the outline.
bool IsEar(std::span<const vec2> outline, std::size_t at) {
    const std::size_t count = outline.size();
    const vec2 a = outline[(at + count - 1) % count], b = outline[at], c = outline[(at + 1) % count];
    if (Turn(a, b, c) <= 0) return false;
    return std::none_of(outline.begin(), outline.end(), [&](vec2 point) {
        return point != a && point != b && point != c && IsInside(point, a, b, c);
    });
}

std::size_t FlattestCorner(std::span<const vec2> outline) {
    const std::size_t count = outline.size();
    const auto flatness = [&](std::size_t at) {
        return std::abs(Turn(outline[(at + count - 1) % count], outline[at], outline[(at + 1) % count]));
    };
    std::size_t flattest = 0;
    for (std::size_t at = 1; at < count; ++at)
        if (flatness(at) < flatness(flattest)) flattest = at;
    return flattest;
}

}

void FlatShape::Clear() {
    points.clear();
    parts.clear();
    radius = 0;
}

void FlatShape::AddPart(std::span<const vec2> corners) {
    points.insert(points.end(), corners.begin(), corners.end());
    parts.push_back(static_cast<int>(corners.size()));
}

void FlatShape::Measure() {
    if (points.empty()) return;
    vec2 min = points.front(), max = points.front();
    for (const vec2 point : points) {
        min = glm::min(min, point);
        max = glm::max(max, point);
    }
    bounds = {min - radius, max - min + 2 * radius};
}

bool FlatShape::Contains(vec2 point) const {
    if (!hasArea) return false;
    const vec2 gap = glm::max(bounds.min - point, point - bounds.Max());
    if (std::max(gap.x, gap.y) > Touching) return false;
    return AnyPart(
        [&](std::span<const vec2> part) { return Distance(part, {&point, 1}) <= radius + Touching; });
}

bool FlatShape::Overlaps(const FlatShape& other) const {
    if (!hasArea || !other.hasArea) return false;
    const vec2 gap = glm::max(bounds.min - other.bounds.Max(), other.bounds.min - bounds.Max());
    if (std::max(gap.x, gap.y) > Touching) return false;
    return AnyPart([&](std::span<const vec2> part) {
        return other.AnyPart([&](std::span<const vec2> otherPart) {
            return Distance(part, otherPart) <= radius + other.radius + Touching;
        });
    });
}

std::vector<vec2> CutIntoTriangles(std::span<const vec2> outline) {
    std::vector<vec2> rest(outline.begin(), outline.end());
    float area = 0;
    for (std::size_t i = 0; i < rest.size(); ++i) area += Cross(rest[i], rest[(i + 1) % rest.size()]);
    if (area < 0) std::reverse(rest.begin(), rest.end());

    std::vector<vec2> triangles;
    while (rest.size() >= 3) {
        std::size_t ear = 0;
        while (ear < rest.size() && !IsEar(rest, ear)) ++ear;
        if (ear < rest.size()) {
            const std::size_t count = rest.size();
            triangles.insert(triangles.end(),
                             {rest[(ear + count - 1) % count], rest[ear], rest[(ear + 1) % count]});
        } else {
            // Corners in a line, or an outline that crosses itself: without its flattest corner the rest may
            // go on.
            ear = FlattestCorner(rest);
        }
        rest.erase(rest.begin() + static_cast<std::ptrdiff_t>(ear));
    }
    return triangles;
}

}
