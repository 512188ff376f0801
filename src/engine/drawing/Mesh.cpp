#include "engine/drawing/Mesh.h"

#include "engine/objects/SceneObject.h"

namespace engine {

namespace {
const Registered<MeshRenderer> registered{"MeshRenderer"};
}

Bounds Mesh::GetBounds() const {
    return BoundsAround(vertices, 0, vec3(0));
}

void Mesh::Fields(FieldVisitor& field) {
    field("vertices", vertices);
    field("uvs", uvs);
    field("triangles", triangles);
}

void MeshRenderer::Fields(FieldVisitor& field) {
    Renderer::Fields(field);
    field("mesh", mesh);
    field("sprite", sprite);
}

void MeshRenderer::Draw(DrawList& list, DrawState state) {
    const int count = static_cast<int>(mesh.vertices.size());
    // Authored corners can be wrong; what names a vertex that is not there is not drawn.
    const bool isWhole =
        mesh.triangles.size() % 3 == 0 && std::all_of(mesh.triangles.begin(), mesh.triangles.end(),
                                                      [=](int index) { return index >= 0 && index < count; });
    if (!isWhole || color.a <= 0) return;

    if (sprite) state.texture = sprite->GetTexture();
    const vec2 uvMin = sprite ? sprite->uvMin : vec2(0, 1);
    const vec2 uvSize = (sprite ? sprite->uvMax : vec2(1, 0)) - uvMin;
    const std::uint32_t packed = Packed(color);
    const mat4& world = Object().World();
    const DrawList::Shape shape = list.Add(state, mesh.vertices.size(), mesh.triangles.size());
    for (std::size_t i = 0; i < mesh.vertices.size(); ++i) {
        const vec2 place = i < mesh.uvs.size() ? mesh.uvs[i] : vec2(0);
        shape.vertices[i] = {vec3(world * vec4(mesh.vertices[i], 1)), uvMin + uvSize * place, place, packed};
    }
    for (std::size_t i = 0; i < mesh.triangles.size(); ++i)
        shape.indices[i] = shape.base + static_cast<std::uint32_t>(mesh.triangles[i]);
}

Bounds MeshRenderer::WorldBounds() const {
    std::vector<vec3> corners;
    for (const vec3& vertex : mesh.vertices) corners.push_back(Object().ToWorld(vertex));
    return BoundsAround(corners, 0, Object().Position());
}

}
