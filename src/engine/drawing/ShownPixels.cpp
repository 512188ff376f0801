#include "engine/drawing/ShownPixels.h"

#include "engine/drawing/Screen.h"

namespace engine {

namespace {

/// `places` are pixels of the screen, `texels` those of the picture.
bool ShowsAll(const std::array<vec2, 3>& places, const std::array<vec2, 3>& texels) {
    const vec2 a = places[1] - places[0], b = places[2] - places[0];
    const vec2 u = texels[1] - texels[0], v = texels[2] - texels[0];
    const float area = std::abs(a.x * b.y - a.y * b.x);
    // Texels for each pixel along a row of the screen, and along a column.
    const float along = glm::length(u * b.y - v * a.y) / area, down = glm::length(v * a.x - u * b.x) / area;
    const float more = std::max(along, down), less = std::min(along, down);
    // A stretched panel and a strip of changing colour have no detail to lose.
    const float texelsAcross = std::abs(u.x * v.y - u.y * v.x) / std::max(glm::length(u), glm::length(v));
    if (more > 1.5f * less || texelsAcross < 16) return false;
    // There is a margin, since devices reckon only roughly when to take the halved size.
    return more < 1.5f;
}

}

bool ShowsAllPixels(const DrawList& list, const DrawList::Batch& batch, const mat4& toClip) {
    const vec2 halfScreen = vec2(Screen::Size()) * 0.5f, size(batch.state.texture->Size());
    std::array<vec2, 3> places, texels;
    // Every second triangle, since those of a rectangle are alike.
    const auto indices = list.Indices().subspan(batch.firstIndex, batch.indexCount);
    for (std::size_t first = 0; first < indices.size(); first += 6) {
        bool isBehind = false;
        for (std::size_t corner = 0; corner < 3; ++corner) {
            const Vertex& vertex = list.Vertices()[indices[first + corner]];
            const vec4 clip = toClip * vec4(vertex.position, 1);
            isBehind |= clip.w <= 0;
            places[corner] = vec2(clip) / clip.w * halfScreen;
            texels[corner] = vertex.uv * size;
        }
        if (!isBehind && ShowsAll(places, texels)) return true;
    }
    return false;
}

}
