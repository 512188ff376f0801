#include "engine/ui/KeptShape.h"

#include "engine/drawing/Texture.h"

namespace engine {

namespace {

constexpr std::uint32_t White = 0xffffffff;

std::uint32_t Multiplied(std::uint32_t a, std::uint32_t b) {
    if (a == White) return b;
    std::uint32_t result = 0;
    for (int shift = 0; shift < 32; shift += 8) {
        const std::uint32_t product = (a >> shift & 0xff) * (b >> shift & 0xff);
        result |= (product + 127) / 255 << shift;
    }
    return result;
}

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

void KeptShape::AppendTo(DrawList& target, const mat4& place, const Color& tint, int clip) const {
    const std::uint32_t packedTint = Packed(tint);
    const auto vertices = list.Vertices();
    std::size_t newVertices = vertices.size();
    std::uint32_t base = 0;
    for (const DrawList::Batch& batch : list.Batches()) {
        DrawState state = batch.state;
        state.clip = clip;
        // The vertices come along with the first batch; the others only add their indices.
        const DrawList::Shape shape = target.Add(state, newVertices, batch.indexCount);
        if (newVertices > 0) {
            base = shape.base;
            for (std::size_t i = 0; i < vertices.size(); ++i) {
                const Vertex& vertex = vertices[i];
                const vec3 at = vertex.position;
                shape.vertices[i] = {
                    vec3(place[0]) * at.x + vec3(place[1]) * at.y + vec3(place[2]) * at.z + vec3(place[3]),
                    vertex.uv, vertex.local,
                    packedTint == White ? vertex.color : Multiplied(vertex.color, packedTint)};
            }
            newVertices = 0;
        }
        const auto indices = list.Indices().subspan(batch.firstIndex, batch.indexCount);
        for (std::size_t i = 0; i < indices.size(); ++i) shape.indices[i] = base + indices[i];
    }
}

}
