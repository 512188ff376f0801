#pragma once
#include <array>
#include <string>
#include <vector>

namespace navigation {

using Point = std::array<float, 3>;

/// Who walks, in world units and degrees. `step` is the highest edge that is no wall.
struct Walker {
    float radius = 0.2f;
    float height = 1;
    float step = 0.2f;
    float slope = 75;
};

/// An authored ground. World units, y up.
struct Ground {
    Walker walker;
    /// The smallest thing that counts.
    float detail = 0.1f;
    /// Flat and convex, corner by corner.
    std::vector<std::vector<Point>> areas;
    /// Where nobody walks, at any height: convex, corners as x and z.
    std::vector<std::vector<std::array<float, 2>>> holes;
};

/// Throws `std::runtime_error` with what is wrong.
Ground ReadGround(const std::string& text);

}
