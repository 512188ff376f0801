#pragma once
#include <optional>
#include <vector>

#include "engine/drawing/Camera.h"
#include "engine/objects/SceneObject.h"

namespace engine {

/// A surface in the world that rays can hit: the board under a finger, the ground under an animal. It is hit
/// only from the side that it faces.
class Collider3D : public Component {
public:
    /// Where the ray first meets any collider, for `Physics::CastRay`.
    static std::optional<vec3> FirstHit(const Ray& ray, float length);

protected:
    void OnEnable() override;
    void OnDisable() override;

    /// Triangles of three corners each, which run clockwise when looked at from the side that they face.
    virtual std::vector<vec3> Triangles() const = 0;
    void ShapeChanged() { isStale = true; }

private:
    const std::vector<vec3>& Placed() const;

    mutable std::vector<vec3> placed;
    mutable std::uint32_t placedAt = 0;
    mutable bool isStale = true;
};

class BoxCollider3D : public Collider3D {
public:
    void Fields(FieldVisitor& field) override;

protected:
    std::vector<vec3> Triangles() const override;

private:
    vec3 centre{0};
    vec3 size{1};
};

/// A flat rectangle that lies like a picture: in x and y, facing whoever looks along z.
class PlaneCollider3D : public Collider3D {
public:
    void Fields(FieldVisitor& field) override;

protected:
    std::vector<vec3> Triangles() const override;

private:
    vec2 size{100};
};

class MeshCollider3D : public Collider3D {
public:
    /// `triangles` holds three places in `corners` for each triangle.
    void SetMesh(std::vector<vec3> newCorners, std::vector<int> newTriangles);
    void Fields(FieldVisitor& field) override;

protected:
    std::vector<vec3> Triangles() const override;

private:
    std::vector<vec3> corners;
    std::vector<int> triangles;
};

}
