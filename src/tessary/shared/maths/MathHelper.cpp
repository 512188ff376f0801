#include "tessary/shared/maths/MathHelper.h"

#include <glm/trigonometric.hpp>

namespace Tessary::Shared::MathHelper {

namespace {
vec3 Between(vec3 start, vec3 end, float t) {
    return engine::Mix(start, end, std::clamp(t, 0.0f, 1.0f));
}
}

vec3 Parabola(vec3 start, vec3 end, float height, float t) {
    return Between(start, end, t) + vec3(0, ParabolaHelper(t, height), 0);
}

vec3 Parabola(vec3 start, vec3 end, float xOffset, float yOffset, float t) {
    return Between(start, end, t) + vec3(ParabolaHelper(t, xOffset), ParabolaHelper(t, yOffset), 0);
}

vec3 ParabolaRotated(vec3 start, vec3 end, float height, float rotation, float t) {
    return Between(start, end, t) +
           engine::FromAngles({0, 0, rotation}) * vec3(0, ParabolaHelper(t, height), 0);
}

float AngleBetween(vec3 a, vec3 b) {
    return glm::degrees(std::atan2(a.x * b.y - a.y * b.x, a.x * b.x + a.y * b.y));
}

IntersectionResult LinesIntersectingNow(vec2 a, vec2 b, vec2 c, vec2 d) {
    const vec2 r = b - a;
    const vec2 q = d - c;
    const float denominator = r.x * q.y - r.y * q.x;
    if (denominator == 0) return {};
    const float s = (r.x * (a.y - c.y) - r.y * (a.x - c.x)) / denominator;
    const float u = ((a.y - c.y) * q.x - (a.x - c.x) * q.y) / denominator;
    if (s < 0 || s > 1 || u < 0 || u > 1) return {};
    return {a + r * u, true};
}

}
