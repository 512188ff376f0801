#include "engine/physics/Collider3D.h"

#include <algorithm>
#include <glm/geometric.hpp>
#include <glm/matrix.hpp>

#include "engine/authored/Fields.h"

namespace engine {

namespace {

const Registered<BoxCollider3D> box{"BoxCollider3D"};
const Registered<PlaneCollider3D> plane{"PlaneCollider3D"};
const Registered<MeshCollider3D> mesh{"MeshCollider3D"};

std::vector<Collider3D*>& AllColliders() {
    static auto* all = new std::vector<Collider3D*>;  // components may go after static objects
    return *all;
}

/// The distance at which a ray meets the front of a triangle.
std::optional<float> MeetFront(const Ray& ray, vec3 a, vec3 b, vec3 c) {
    const vec3 ab = b - a, ac = c - a;
    const vec3 across = glm::cross(ray.direction, ac);
    // Above 0 when the ray runs against the side that the triangle faces.
    const float facing = glm::dot(ab, across);
    if (facing <= 0) return {};
    const vec3 from = ray.origin - a;
    const vec3 over = glm::cross(from, ab);
    const float u = glm::dot(from, across) / facing;
    const float v = glm::dot(ray.direction, over) / facing;
    constexpr float Edge = 1e-6f;
    if (u < -Edge || v < -Edge || u + v > 1 + Edge) return {};
    const float distance = glm::dot(ac, over) / facing;
    return distance >= 0 ? std::optional(distance) : std::nullopt;
}

}

std::optional<vec3> Collider3D::FirstHit(const Ray& ray, float length) {
    const float directionLength = glm::length(ray.direction);
    if (directionLength == 0) return {};
    const Ray straight{ray.origin, ray.direction / directionLength};
    std::optional<float> nearest;
    for (const Collider3D* collider : AllColliders()) {
        if (collider->Object().IsDoomed()) continue;
        const std::vector<vec3>& corners = collider->Placed();
        for (std::size_t i = 0; i + 2 < corners.size(); i += 3) {
            const auto distance = MeetFront(straight, corners[i], corners[i + 1], corners[i + 2]);
            if (distance && *distance <= length && (!nearest || *distance < *nearest)) nearest = distance;
        }
    }
    if (!nearest) return {};
    return straight.origin + straight.direction * *nearest;
}

void Collider3D::OnEnable() {
    AllColliders().push_back(this);
}

void Collider3D::OnDisable() {
    std::erase(AllColliders(), this);
}

const std::vector<vec3>& Collider3D::Placed() const {
    const std::uint32_t place = Object().PlaceVersion();
    if (!isStale && place == placedAt) return placed;
    isStale = false;
    placedAt = place;

    placed = Triangles();
    const mat4& world = Object().World();
    for (vec3& corner : placed) corner = vec3(world * vec4(corner, 1));
    // A mirrored surface still faces the side that it was made to face.
    if (glm::determinant(glm::mat3(world)) < 0)
        for (std::size_t i = 0; i + 2 < placed.size(); i += 3) std::swap(placed[i + 1], placed[i + 2]);
    return placed;
}

void BoxCollider3D::Fields(FieldVisitor& field) {
    Collider3D::Fields(field);
    field("centre", centre);
    field("size", size);
}

std::vector<vec3> BoxCollider3D::Triangles() const {
    std::vector<vec3> triangles;
    const vec3 half = glm::abs(size) * 0.5f;
    // Each side is the one that looks along z, with the axes changed round, and its mirror image.
    for (int axis = 0; axis < 3; ++axis) {
        for (const float side : {-1.0f, 1.0f}) {
            const auto corner = [&](float right, float up) {
                vec3 at(0);
                at[axis] = side;
                at[(axis + 1) % 3] = right * -side;
                at[(axis + 2) % 3] = up;
                return centre + at * half;
            };
            const vec3 a = corner(-1, -1), b = corner(-1, 1), c = corner(1, 1), d = corner(1, -1);
            triangles.insert(triangles.end(), {a, b, c, a, c, d});
        }
    }
    return triangles;
}

void PlaneCollider3D::Fields(FieldVisitor& field) {
    Collider3D::Fields(field);
    field("size", size);
}

std::vector<vec3> PlaneCollider3D::Triangles() const {
    const vec2 half = size * 0.5f;
    const vec3 a(-half, 0), b(-half.x, half.y, 0), c(half, 0), d(half.x, -half.y, 0);
    return {a, b, c, a, c, d};
}

void MeshCollider3D::SetMesh(std::vector<vec3> newCorners, std::vector<int> newTriangles) {
    corners = std::move(newCorners);
    triangles = std::move(newTriangles);
    ShapeChanged();
}

void MeshCollider3D::Fields(FieldVisitor& field) {
    Collider3D::Fields(field);
    field("corners", corners);
    field("triangles", triangles);
}

std::vector<vec3> MeshCollider3D::Triangles() const {
    std::vector<vec3> found;
    for (std::size_t i = 0; i + 2 < triangles.size(); i += 3) {
        const auto isThere = [this](int at) {
            return at >= 0 && static_cast<std::size_t>(at) < corners.size();
        };
        if (!isThere(triangles[i]) || !isThere(triangles[i + 1]) || !isThere(triangles[i + 2])) continue;
        for (std::size_t corner = i; corner < i + 3; ++corner)
            found.push_back(corners[static_cast<std::size_t>(triangles[corner])]);
    }
    return found;
}

}
