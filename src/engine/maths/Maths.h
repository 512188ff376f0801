#pragma once
#include <glm/ext/quaternion_float.hpp>
#include <glm/mat4x4.hpp>
#include <glm/vec2.hpp>
#include <glm/vec3.hpp>
#include <glm/vec4.hpp>
#include <limits>
#include <string_view>

namespace engine {

using glm::ivec2;
using glm::ivec3;
using glm::mat4;
using glm::quat;
using glm::vec2;
using glm::vec3;
using glm::vec4;

/// An axis-aligned rectangle, y up.
struct Rectangle {
    vec2 min{0};
    vec2 size{0};

    vec2 Max() const { return min + size; }
    vec2 Centre() const { return min + size * 0.5f; }
    bool Contains(vec2 point) const {
        return point.x >= min.x && point.y >= min.y && point.x <= min.x + size.x && point.y <= min.y + size.y;
    }
    bool Overlaps(const Rectangle& other) const {
        return min.x < other.Max().x && other.min.x < Max().x && min.y < other.Max().y &&
               other.min.y < Max().y;
    }
};

/// An axis-aligned box in the world.
struct Bounds {
    vec3 min{0};
    vec3 max{0};

    vec3 Centre() const { return (min + max) * 0.5f; }
    vec3 Size() const { return max - min; }
};

struct Color {
    float r = 1, g = 1, b = 1, a = 1;

    /// "#ff8a2b" or "#ff8a2b80"; nothing else is a colour.
    static bool FromHex(std::string_view text, Color& color);
    Color WithAlpha(float alpha) const { return {r, g, b, alpha}; }
    Color operator*(const Color& other) const { return {r * other.r, g * other.g, b * other.b, a * other.a}; }
    bool operator==(const Color&) const = default;
};

/// Equal when the squared distance is below 1e-10.
bool AreSame(vec2 a, vec2 b);
bool AreSame(vec3 a, vec3 b);

/// Halves go to the even neighbour.
int RoundToEven(float value);

/// Degrees about x, y and z, applied in the order z, x, y. Read back between 0 and 360.
quat FromAngles(vec3 degrees);
vec3 ToAngles(const quat& rotation);

inline float Mix(float from, float to, float share) {
    return from + (to - from) * share;
}
inline vec2 Mix(vec2 from, vec2 to, float share) {
    return from + (to - from) * share;
}
inline vec3 Mix(vec3 from, vec3 to, float share) {
    return from + (to - from) * share;
}
Color Mix(const Color& from, const Color& to, float share);

/// Degrees from one angle to another by the short way, above -180 and up to 180.
float ShortTurn(float from, float to);

/// At most `step` nearer to the target, never past it.
float MoveTowards(float from, float to, float step);
vec3 MoveTowards(vec3 from, vec3 to, float step);

constexpr float AnySpeed = std::numeric_limits<float>::infinity();

/// One step of a critically damped spring: softly to a target that may move, without overshooting, in about
/// `smoothTime` seconds. The caller keeps the velocity from step to step.
float SmoothDamp(float from, float to, float& velocity, float smoothTime, float seconds,
                 float maxSpeed = AnySpeed);
vec3 SmoothDamp(vec3 from, vec3 to, vec3& velocity, float smoothTime, float seconds,
                float maxSpeed = AnySpeed);
/// By the short way.
float SmoothDampAngle(float from, float to, float& velocity, float smoothTime, float seconds,
                      float maxSpeed = AnySpeed);

}
