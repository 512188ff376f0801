#include "engine/physics/Physics.h"

#include "engine/physics/Collider3D.h"
#include "engine/physics/Flatland.h"

namespace engine {

vec3 Physics::Gravity() {
    return {0, -9.81f, 0};
}

std::vector<Collider2D*> Physics::CollidersAt(vec2 point, std::size_t limit) {
    return Flatland::At(point, limit);
}

std::vector<Collider2D*> Physics::CollidersAlong(const Ray& ray, std::size_t limit) {
    return Flatland::Along(ray, limit);
}

std::optional<vec3> Physics::CastRay(const Ray& ray, float length) {
    return Collider3D::FirstHit(ray, length);
}

}
