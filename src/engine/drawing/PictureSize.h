#pragma once
#include <algorithm>
#include <cmath>

#include "engine/maths/Maths.h"

namespace engine {

/// What graphics devices take as a texture.
constexpr int MaximumPictureSide = 4096;

/// The size itself, or a smaller one of the same shape with no more pixels than that and no side too long for
/// a texture.
inline ivec2 SizeWithin(int mostPixels, ivec2 size) {
    const double pixels = static_cast<double>(size.x) * size.y;
    const double longest = std::max(size.x, size.y);
    const double shrinking = std::max({std::sqrt(pixels / mostPixels), longest / MaximumPictureSide, 1.0});
    return glm::max(ivec2(glm::dvec2(size) / shrinking), ivec2(1));
}

}
