#pragma once
#include <vector>

#include "engine/authored/Fields.h"
#include "engine/drawing/Renderer.h"
#include "engine/objects/SceneObject.h"

namespace engine {

/// Triangles made by code or authored; x, y and z are relative to the object.
struct Mesh {
    std::vector<vec3> vertices;
    /// One for each vertex, 0 to 1 from the lower left corner of the picture. Missing ones are 0.
    std::vector<vec2> uvs;
    /// Three vertices each.
    std::vector<int> triangles;

    Bounds GetBounds() const;
    void Fields(FieldVisitor& field);
};

/// Draws a mesh. It is sorted like a sprite.
class MeshRenderer : public Renderer {
public:
    Mesh mesh;
    /// Nothing for plain colours or the material's own picture.
    Asset<Sprite> sprite;

    void Draw(DrawList& list, DrawState state) override;
    Bounds WorldBounds() const override;
    bool ReachesInto(const Frustum& picture) override {
        return picture.Reaches(mesh.GetBounds(), Object().World());
    }

    void Fields(FieldVisitor& field) override;
};

}
