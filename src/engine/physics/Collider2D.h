#pragma once
#include <span>
#include <vector>

#include "engine/objects/SceneObject.h"
#include "engine/physics/FlatShape.h"

namespace engine {

/// The area of an object in the world's x and y, for taps and contacts. It goes where its object goes, and
/// every answer is right for this instant. Depth plays no part; a collider without an area, such as one
/// scaled to 0, holds no point.
class Collider2D : public Component {
public:
    /// Contacts with a trigger are not solid.
    bool isTrigger = false;
    /// Contacts are told where at least one of the two can move.
    bool canMove = false;

    /// Where the middle lies, from the object.
    void SetOffset(vec2 newOffset);

    bool Contains(vec2 point) const;
    bool Contains(vec3 point) const { return Contains(vec2(point)); }
    bool Overlaps(const Collider2D& other) const;
    /// Flat, at the depth of the object.
    Bounds WorldBounds() const;

    void Fields(FieldVisitor& field) override;

protected:
    void OnEnable() override;
    void OnDisable() override;

    /// The area as it lies in the world.
    virtual void Place(const FlatPlace& place, FlatShape& shape) const = 0;
    void ShapeChanged() { isShapeStale = true; }

private:
    friend class Flatland;
    const FlatShape& Shape() const;

    vec2 offset{0};
    mutable FlatShape shape;
    mutable std::uint32_t placedAt = 0;
    mutable bool isShapeStale = true;

    // Kept by `Flatland` while the collider is running.
    std::uint64_t order = 0;
    int leaf = -1;
    /// The shape was placed anew, by whoever asked for it, since its leaf was.
    mutable bool isLeafStale = false;
};

class BoxCollider2D : public Collider2D {
public:
    void Fields(FieldVisitor& field) override;

protected:
    void Place(const FlatPlace& place, FlatShape& shape) const override;

private:
    vec2 size{1};
};

class CircleCollider2D : public Collider2D {
public:
    void Fields(FieldVisitor& field) override;

protected:
    void Place(const FlatPlace& place, FlatShape& shape) const override;

private:
    float radius = 0.5f;
};

/// A box whose two short sides are half circles.
class CapsuleCollider2D : public Collider2D {
public:
    void SetSize(vec2 newSize);
    void Fields(FieldVisitor& field) override;

protected:
    void Place(const FlatPlace& place, FlatShape& shape) const override;

private:
    vec2 size{1, 2};
};

/// An outline that may be concave but does not cross itself.
class PolygonCollider2D : public Collider2D {
public:
    std::span<const vec2> Path() const { return path; }
    void SetPath(std::vector<vec2> newPath);
    void Fields(FieldVisitor& field) override;

protected:
    void Place(const FlatPlace& place, FlatShape& shape) const override;

private:
    std::vector<vec2> path;
    /// What the path was cut into, when it was first needed.
    mutable std::vector<vec2> triangles;
};

}
