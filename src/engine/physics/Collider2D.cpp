#include "engine/physics/Collider2D.h"

#include <glm/geometric.hpp>

#include "engine/authored/Fields.h"
#include "engine/physics/Flatland.h"

namespace engine {

namespace {
const Registered<BoxCollider2D> box{"BoxCollider2D"};
const Registered<CircleCollider2D> circle{"CircleCollider2D"};
const Registered<CapsuleCollider2D> capsule{"CapsuleCollider2D"};
const Registered<PolygonCollider2D> polygon{"PolygonCollider2D"};

/// Below this a unit square is no area any more.
constexpr float SmallestArea = 1e-9f;
}

void Collider2D::SetOffset(vec2 newOffset) {
    offset = newOffset;
    ShapeChanged();
}

bool Collider2D::Contains(vec2 point) const {
    return IsRunning() && Shape().Contains(point);
}

bool Collider2D::Overlaps(const Collider2D& other) const {
    return IsRunning() && other.IsRunning() && Shape().Overlaps(other.Shape());
}

Bounds Collider2D::WorldBounds() const {
    const Rectangle& flat = Shape().bounds;
    const float depth = Object().Position().z;
    return {vec3(flat.min, depth), vec3(flat.Max(), depth)};
}

const FlatShape& Collider2D::Shape() const {
    const std::uint32_t place = Object().PlaceVersion();
    if (!isShapeStale && place == placedAt) return shape;
    isShapeStale = false;
    placedAt = place;
    isLeafStale = true;

    const mat4& world = Object().World();
    FlatPlace at{vec2(world[3]), vec2(world[0]), vec2(world[1])};
    at.origin = at.ToWorld(offset);
    shape.Clear();
    shape.hasArea = std::abs(at.right.x * at.up.y - at.right.y * at.up.x) > SmallestArea;
    shape.bounds = {at.origin, vec2(0)};
    Place(at, shape);
    shape.Measure();
    return shape;
}

void Collider2D::Fields(FieldVisitor& field) {
    Component::Fields(field);
    field("isTrigger", isTrigger);
    field("canMove", canMove);
    field("offset", offset);
}

void Collider2D::OnEnable() {
    Flatland::Add(*this);
}

void Collider2D::OnDisable() {
    Flatland::Remove(*this);
}

void BoxCollider2D::Fields(FieldVisitor& field) {
    Collider2D::Fields(field);
    field("size", size);
}

void BoxCollider2D::Place(const FlatPlace& place, FlatShape& shape) const {
    const vec2 half = size * 0.5f;
    shape.AddPart(std::array{place.ToWorld(-half), place.ToWorld({half.x, -half.y}), place.ToWorld(half),
                             place.ToWorld({-half.x, half.y})});
}

void CircleCollider2D::Fields(FieldVisitor& field) {
    Collider2D::Fields(field);
    field("radius", radius);
}

/// It stays round: the wider of both directions counts.
void CircleCollider2D::Place(const FlatPlace& place, FlatShape& shape) const {
    shape.AddPart(std::array{place.origin});
    shape.radius = radius * std::max(glm::length(place.right), glm::length(place.up));
}

void CapsuleCollider2D::SetSize(vec2 newSize) {
    size = newSize;
    ShapeChanged();
}

void CapsuleCollider2D::Fields(FieldVisitor& field) {
    Collider2D::Fields(field);
    field("size", size);
}

void CapsuleCollider2D::Place(const FlatPlace& place, FlatShape& shape) const {
    const vec2 half = glm::abs(size) * 0.5f * vec2(glm::length(place.right), glm::length(place.up));
    shape.radius = std::min(half.x, half.y);
    // From the middle to the centres of the round ends, along the longer side.
    const vec2 along = half.x > half.y ? place.right : place.up;
    const float length = glm::length(along);
    const vec2 reach = length > 0 ? along * ((std::max(half.x, half.y) - shape.radius) / length) : vec2(0);
    shape.AddPart(std::array{place.origin - reach, place.origin + reach});
}

void PolygonCollider2D::SetPath(std::vector<vec2> newPath) {
    path = std::move(newPath);
    triangles.clear();
    ShapeChanged();
}

void PolygonCollider2D::Fields(FieldVisitor& field) {
    Collider2D::Fields(field);
    field("path", path);
}

void PolygonCollider2D::Place(const FlatPlace& place, FlatShape& shape) const {
    if (triangles.empty()) triangles = CutIntoTriangles(path);
    for (std::size_t i = 0; i + 2 < triangles.size(); i += 3)
        shape.AddPart(std::array{place.ToWorld(triangles[i]), place.ToWorld(triangles[i + 1]),
                                 place.ToWorld(triangles[i + 2])});
}

}
