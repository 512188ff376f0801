#pragma once
#include <array>
#include <glm/geometric.hpp>

#include "engine/maths/Maths.h"

namespace engine {

/// The space between the four sides of a picture, to tell what lies outside of it.
class Frustum {
public:
    /// `toClip` takes the world to -1 ... 1.
    explicit Frustum(const mat4& toClip) {
        const auto row = [&](int i) { return vec4(toClip[0][i], toClip[1][i], toClip[2][i], toClip[3][i]); };
        sides = {row(3) + row(0), row(3) - row(0), row(3) + row(1), row(3) - row(1)};
        for (vec4& side : sides) side /= glm::length(vec3(side));
    }

    /// Whether some of it may lie inside. Never wrong about what does. It takes the square of the radius,
    /// since a root costs more than all the rest.
    bool Reaches(vec3 centre, float squaredRadius) const {
        for (const vec4& side : sides) {
            const float inwards = glm::dot(vec3(side), centre) + side.w;
            if (inwards < 0 && inwards * inwards > squaredRadius) return false;
        }
        return true;
    }
    bool Reaches(const Bounds& bounds) const {
        return Reaches(bounds.Centre(), glm::dot(bounds.Size(), bounds.Size()) / 4);
    }
    /// For bounds in the units of an object that stands at `place`.
    bool Reaches(const Bounds& local, const mat4& place) const {
        const vec3 half = local.Size() / 2.0f;
        const float radius = glm::length(vec3(place[0])) * half.x + glm::length(vec3(place[1])) * half.y +
                             glm::length(vec3(place[2])) * half.z;
        return Reaches(vec3(place * vec4(local.Centre(), 1)), radius * radius);
    }

private:
    /// Inward directions with their distance from the origin.
    std::array<vec4, 4> sides;
};

}
