#include "engine/ui/KeptShape.h"

#include "engine/drawing/Texture.h"

namespace engine {

namespace {

constexpr std::uint32_t White = ~0u;

}

DrawList& KeptShape::Begin() {
    list.Clear();
    textures.clear();
    return list;
}

void KeptShape::End() {
    for (const DrawList::Batch& batch : list.Batches())
        if (batch.state.texture) textures.push_back(batch.state.texture->Life());
}

bool KeptShape::IsWhole() const {
    return std::all_of(textures.begin(), textures.end(), lives::IsAlive);
}

void KeptShape::AppendTo(DrawList& target, const mat4& place, const Color& tint, int clip,
                         std::uint32_t shade) const {
    const std::uint32_t packedTint = Packed(tint);
    target.Append(
        list,
        [=](DrawState state) {
            state.clip = clip;
            state.shade = shade;
            return state;
        },
        [&](const Vertex& vertex) {
            const vec3 at = vertex.position;
            return Vertex{
                vec3(place[0]) * at.x + vec3(place[1]) * at.y + vec3(place[2]) * at.z + vec3(place[3]),
                vertex.uv, vertex.local,
                packedTint == White ? vertex.color : Multiplied(vertex.color, packedTint)};
        });
}

}
