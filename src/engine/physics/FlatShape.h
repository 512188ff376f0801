#pragma once
#include <span>
#include <vector>

#include "engine/maths/Maths.h"

namespace engine {

/// How the plane of an object lies in the world's x and y.
struct FlatPlace {
    vec2 origin{0};
    /// Where one unit to the right and one unit up lead.
    vec2 right{1, 0};
    vec2 up{0, 1};

    vec2 ToWorld(vec2 point) const { return origin + right * point.x + up * point.y; }
};

/// An area made of convex parts, each a point, a line or a polygon, all widened by one radius.
struct FlatShape {
    std::vector<vec2> points;
    /// How many points each part has.
    std::vector<int> parts;
    float radius = 0;
    Rectangle bounds;
    /// Without an area it holds no point and touches nothing, but it still has bounds.
    bool hasArea = true;

    void Clear();
    void AddPart(std::span<const vec2> corners);
    void Measure();

    bool Contains(vec2 point) const;
    bool Overlaps(const FlatShape& other) const;

private:
    template <class Test>
    bool AnyPart(Test test) const {
        std::span<const vec2> rest = points;
        for (const int count : parts) {
            if (test(rest.first(static_cast<std::size_t>(count)))) return true;
            rest = rest.subspan(static_cast<std::size_t>(count));
        }
        return false;
    }
};

/// Cuts an outline, which may be concave, into triangles: three corners each. An outline that crosses itself
/// is cut as far as it goes.
std::vector<vec2> CutIntoTriangles(std::span<const vec2> outline);

}
