#include "engine/ui/GraphicModifier.h"

#include "engine/authored/Fields.h"
#include "engine/objects/SceneObject.h"
#include "engine/ui/Graphic.h"

namespace engine {

namespace {

const Registered<CornerGradient> registeredGradient{"CornerGradient"};
const Registered<Outline> registeredOutline{"Outline"};

Rectangle AreaOf(std::span<const Vertex> vertices) {
    if (vertices.empty()) return {};
    vec2 min(vertices.front().position), max = min;
    for (const Vertex& vertex : vertices) {
        min = glm::min(min, vec2(vertex.position));
        max = glm::max(max, vec2(vertex.position));
    }
    return {min, max - min};
}

}

void GraphicModifier::Redraw() {
    if (auto* graphic = Object().Find<Graphic>()) graphic->Redraw();
}

void CornerGradient::Fields(FieldVisitor& field) {
    GraphicModifier::Fields(field);
    field("topLeft", topLeft);
    field("topRight", topRight);
    field("bottomLeft", bottomLeft);
    field("bottomRight", bottomRight);
}

void CornerGradient::Modify(DrawList& shape) const {
    const Rectangle area = AreaOf(shape.Vertices());
    for (Vertex& vertex : shape.Vertices()) {
        const vec2 share = (vec2(vertex.position) - area.min) / glm::max(area.size, vec2(1e-5f));
        vertex.color =
            Packed(Mix(Mix(bottomLeft, bottomRight, share.x), Mix(topLeft, topRight, share.x), share.y));
    }
}

void Outline::Fields(FieldVisitor& field) {
    GraphicModifier::Fields(field);
    field("color", color);
    field("width", width);
}

/// Its silhouette lies behind it, shifted to all sides.
void Outline::Modify(DrawList& shape) const {
    static const auto* const silhouette = new Asset<Material>(Material::WithShader("Overlay"));
    constexpr int Sides = 12;
    const DrawList own = std::exchange(shape, {});
    for (int side = 0; side < Sides; ++side) {
        const float angle = glm::radians(360.0f * static_cast<float>(side) / Sides);
        const vec3 shift = vec3(std::cos(angle), std::sin(angle), 0) * width;
        shape.Append(
            own,
            [](const DrawState& state) {
                return DrawState{.texture = state.texture, .material = silhouette->Get()};
            },
            [&](Vertex vertex) {
                const float alpha = static_cast<float>(vertex.color >> 24) / 255;
                vertex.position += shift;
                vertex.color = Packed(color.WithAlpha(color.a * alpha));
                return vertex;
            });
    }
    shape.Append(own, std::identity(), std::identity());
}

}
