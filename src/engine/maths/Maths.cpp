#include "engine/maths/Maths.h"

#include <glm/geometric.hpp>
#include <glm/gtc/quaternion.hpp>

namespace engine {

namespace {
constexpr float SameDistanceSquared = 1e-10f;

int HexDigit(char c) {
    if (c >= '0' && c <= '9') return c - '0';
    if (c >= 'a' && c <= 'f') return c - 'a' + 10;
    if (c >= 'A' && c <= 'F') return c - 'A' + 10;
    return -1;
}

float Dot(float a, float b) {
    return a * b;
}
template <class Vector>
float Dot(Vector a, Vector b) {
    return glm::dot(a, b);
}
template <class T>
float Length(T value) {
    return std::sqrt(Dot(value, value));
}

template <class T>
T StepTowards(T from, T to, float step) {
    const float distance = Length(to - from);
    return distance <= step ? to : from + (to - from) * (step / distance);
}

/// The spring of "Game Programming Gems 4" with a highest speed and without overshooting.
template <class T>
T DampedStep(T from, T to, T& velocity, float smoothTime, float seconds, float maxSpeed) {
    smoothTime = std::max(smoothTime, 0.0001f);
    const float omega = 2 / smoothTime;
    const float x = omega * seconds;
    const float decay = 1 / (1 + x + 0.48f * x * x + 0.235f * x * x * x);

    T change = from - to;
    const float longest = maxSpeed * smoothTime;
    if (const float length = Length(change); length > longest) change = change * (longest / length);
    const T nearer = from - change;
    const T carried = (velocity + change * omega) * seconds;
    velocity = (velocity - carried * omega) * decay;
    const T result = nearer + (change + carried) * decay;
    if (Dot(to - from, result - to) <= 0) return result;
    velocity = T(0);
    return to;
}
}

bool Color::FromHex(std::string_view text, Color& color) {
    if (text.empty() || text.front() != '#' || (text.size() != 7 && text.size() != 9)) return false;
    float parts[4] = {0, 0, 0, 1};
    for (std::size_t i = 1; i + 1 < text.size(); i += 2) {
        const int high = HexDigit(text[i]);
        const int low = HexDigit(text[i + 1]);
        if (high < 0 || low < 0) return false;
        parts[i / 2] = static_cast<float>(high * 16 + low) / 255.0f;
    }
    color = {parts[0], parts[1], parts[2], parts[3]};
    return true;
}

Color Mix(const Color& from, const Color& to, float share) {
    return {Mix(from.r, to.r, share), Mix(from.g, to.g, share), Mix(from.b, to.b, share),
            Mix(from.a, to.a, share)};
}

bool AreSame(vec2 a, vec2 b) {
    return glm::dot(a - b, a - b) < SameDistanceSquared;
}

bool AreSame(vec3 a, vec3 b) {
    return glm::dot(a - b, a - b) < SameDistanceSquared;
}

int RoundToEven(float value) {
    constexpr float Least = -0x1p31f, Most = 0x1.fffffep30f;  // that an int can be
    return static_cast<int>(std::clamp(std::nearbyint(value), Least, Most));
}

float ShortTurn(float from, float to) {
    const float turn = std::remainder(to - from, 360.0f);
    return turn == -180 ? 180 : turn;
}

float MoveTowards(float from, float to, float step) {
    return StepTowards(from, to, step);
}
vec3 MoveTowards(vec3 from, vec3 to, float step) {
    return StepTowards(from, to, step);
}

float SmoothDamp(float from, float to, float& velocity, float smoothTime, float seconds, float maxSpeed) {
    return DampedStep(from, to, velocity, smoothTime, seconds, maxSpeed);
}
vec3 SmoothDamp(vec3 from, vec3 to, vec3& velocity, float smoothTime, float seconds, float maxSpeed) {
    return DampedStep(from, to, velocity, smoothTime, seconds, maxSpeed);
}
float SmoothDampAngle(float from, float to, float& velocity, float smoothTime, float seconds,
                      float maxSpeed) {
    return DampedStep(from, from + ShortTurn(from, to), velocity, smoothTime, seconds, maxSpeed);
}

quat FromAngles(vec3 degrees) {
    const vec3 half = glm::radians(degrees) * 0.5f;
    const quat aboutX(std::cos(half.x), std::sin(half.x), 0, 0);
    const quat aboutY(std::cos(half.y), 0, std::sin(half.y), 0);
    const quat aboutZ(std::cos(half.z), 0, 0, std::sin(half.z));
    return aboutY * aboutX * aboutZ;
}

vec3 ToAngles(const quat& rotation) {
    const glm::mat3 m = glm::mat3_cast(rotation);
    // m = Ry * Rx * Rz; glm counts columns first.
    const float sinX = std::clamp(-m[2][1], -1.0f, 1.0f);
    vec3 angles(std::asin(sinX), 0, 0);
    if (std::abs(sinX) < 0.99999f) {
        angles.y = std::atan2(m[2][0], m[2][2]);
        angles.z = std::atan2(m[0][1], m[1][1]);
    } else {
        // Looking straight up or down, only the sum of both turns is known.
        angles.y = std::atan2(-m[0][2], m[0][0]);
    }
    angles = glm::degrees(angles);
    for (int i = 0; i < 3; ++i) {
        if (std::abs(angles[i]) < 1e-4f) angles[i] = 0;
        if (angles[i] < 0) angles[i] += 360;
    }
    return angles;
}

}
