#pragma once
#include "engine/maths/Easing.h"
#include "engine/maths/Maths.h"

namespace Tessary::Shared::MathHelper {

using engine::vec2;
using engine::vec3;

constexpr float DEFAULT_FLOAT_PRECISION = 0.001f;

/// How high an arc over 0 to 1 stands at x; below 0 outside of it.
constexpr float ParabolaHelper(float x, float height) {
    return 4 * height * x - 4 * height * x * x;
}

/// The way from start to end in an arc. Past the end, the straight part stays there while the arc falls on.
vec3 Parabola(vec3 start, vec3 end, float height, float t);
vec3 Parabola(vec3 start, vec3 end, float xOffset, float yOffset, float t);
/// The arc leans by degrees about z.
vec3 ParabolaRotated(vec3 start, vec3 end, float height, float rotation, float t);

/// `areaBounds` holds the least and the greatest.
constexpr bool IsInAreaBounds(vec2 areaBounds, float pos) {
    return areaBounds.x <= pos && pos <= areaBounds.y;
}
/// Not clamped.
constexpr float Remap(float value, float from1, float to1, float from2, float to2) {
    return (value - from1) / (to1 - from1) * (to2 - from2) + from2;
}
/// Degrees in the x-y plane, against the clock.
float AngleBetween(vec3 a, vec3 b);

struct IntersectionResult {
    vec2 pos{0};
    bool isIntersecting = false;
};
/// Of the segments AB and CD; parallel ones never meet.
IntersectionResult LinesIntersectingNow(vec2 a, vec2 b, vec2 c, vec2 d);

}
