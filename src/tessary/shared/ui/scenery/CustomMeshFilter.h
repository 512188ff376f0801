#pragma once
#include "tessary/Tessary.h"

namespace engine {
class MeshCollider3D;
class MeshRenderer;
}

namespace Tessary::Shared::UI {

/// Draws triangles between authored corners, a square by itself.
class CustomMeshFilter : public Component {
public:
    std::vector<vec3> verts{{0, 0, 0}, {0, 1, 0}, {1, 1, 0}, {1, 0, 0}};
    std::vector<vec2> uvs{{0, 0}, {0, 1}, {1, 1}, {1, 0}};
    std::vector<int> tris{0, 1, 2, 0, 2, 3};

    /// After the corners were changed. The collider takes them over, too.
    void UpdateMesh();

    void Fields(engine::FieldVisitor& field) override;

protected:
    void OnStart() override { ShowMesh(); }

private:
    void ShowMesh();

    Ref<engine::MeshRenderer> meshFilter;
    Ref<engine::MeshCollider3D> meshCollider;
};

}
