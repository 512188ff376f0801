#include "engine/drawing/DrawList.h"

namespace engine {

namespace {

constexpr std::array<std::uint32_t, 6> QuadIndices{0, 1, 2, 0, 2, 3};

/// Renderers that were given the same values can still share a batch.
bool AreAlike(const DrawState& a, const DrawState& b) {
    if (a == b) return true;
    if (!a.overrides || !b.overrides || *a.overrides != *b.overrides) return false;
    DrawState same = a;
    same.overrides = b.overrides;
    return same == b;
}

}

std::uint32_t Packed(const Color& color) {
    const auto byte = [](float value) {
        return static_cast<std::uint32_t>(std::clamp(value, 0.0f, 1.0f) * 255 + 0.5f);
    };
    return byte(color.r) | byte(color.g) << 8 | byte(color.b) << 16 | byte(color.a) << 24;
}

void DrawList::Clear() {
    batches.clear();
    vertices.clear();
    indices.clear();
    clips.clear();
    lastMask = 0;
}

DrawList::Shape DrawList::Add(const DrawState& state, std::size_t vertexCount, std::size_t indexCount) {
    const auto base = static_cast<std::uint32_t>(vertices.size());
    const auto firstIndex = static_cast<std::uint32_t>(indices.size());
    vertices.resize(vertices.size() + vertexCount);
    indices.resize(indices.size() + indexCount);
    if (batches.empty() || !AreAlike(batches.back().state, state)) batches.push_back({state, firstIndex, 0});
    batches.back().indexCount += static_cast<std::uint32_t>(indexCount);
    return {std::span(vertices).subspan(base), std::span(indices).subspan(firstIndex), base};
}

void DrawList::AddQuad(const DrawState& state, const std::array<vec3, 4>& corners, vec2 uvMin, vec2 uvMax,
                       std::uint32_t color, const Rectangle& part) {
    const Shape quad = Add(state, 4, QuadIndices.size());
    const vec2 end = part.Max();
    quad.vertices[0] = {corners[0], uvMin, part.min, color};
    quad.vertices[1] = {corners[1], {uvMin.x, uvMax.y}, {part.min.x, end.y}, color};
    quad.vertices[2] = {corners[2], uvMax, end, color};
    quad.vertices[3] = {corners[3], {uvMax.x, uvMin.y}, {end.x, part.min.y}, color};
    for (std::size_t i = 0; i < QuadIndices.size(); ++i) quad.indices[i] = quad.base + QuadIndices[i];
}

int DrawList::AddClip(const Rectangle& pixels) {
    clips.push_back(pixels);
    return static_cast<int>(clips.size()) - 1;
}

std::uint8_t DrawList::BeginMask() {
    // An empty mask shape tells the device to wipe all levels, so that they can be used again.
    if (lastMask == 255) {
        batches.push_back({{.maskLevel = 0, .isMask = true}, static_cast<std::uint32_t>(indices.size()), 0});
        lastMask = 0;
    }
    return ++lastMask;
}

}
