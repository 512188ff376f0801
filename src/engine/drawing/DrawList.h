#pragma once
#include <algorithm>
#include <array>
#include <cstdint>
#include <span>
#include <vector>

#include "engine/drawing/Material.h"
#include "engine/maths/Maths.h"

namespace engine {

class Camera;

/// A corner in the world (or in pixels of a canvas over the screen).
struct Vertex {
    vec3 position;
    vec2 uv;
    /// 0 to 1 across the sprite, for shaders that sweep, wipe or overlay.
    vec2 local;
    /// Multiplies the texture; not premultiplied. Red in the lowest byte.
    std::uint32_t color;
};
std::uint32_t Packed(const Color& color);
/// Of packed colours.
inline std::uint32_t Multiplied(std::uint32_t a, std::uint32_t b) {
    std::uint32_t result = 0;
    for (int shift = 0; shift < 32; shift += 8)
        result |= ((a >> shift & 0xff) * (b >> shift & 0xff) + 127) / 255 << shift;
    return result;
}

/// What draws itself, in the world or on a canvas.
class Shadable {
public:
    /// Another colour takes the place of its own ones as far as the alpha says: it darkens with no layer over
    /// it, however it moves. What is transparent stays so.
    void SetShade(const Color& color) { shade = color.a > 0 ? Packed(color) : 0; }

protected:
    std::uint32_t shade = 0;
};

enum class MaskTest : std::uint8_t { None, VisibleInside, VisibleOutside };

/// What must be equal for two shapes to be drawn by one call.
struct DrawState {
    /// Nothing for plain colours.
    const Texture* texture = nullptr;
    /// Nothing for the plain sprite shader.
    const Material* material = nullptr;
    /// A renderer's own values over the material's; it must live until the frame is drawn.
    const Properties* overrides = nullptr;
    /// See `Shadable`; packed.
    std::uint32_t shade = 0;
    MaskTest mask = MaskTest::None;
    /// The mask that is tested, or drawn: see `DrawList::BeginMask`.
    std::uint8_t maskLevel = 0;
    /// Draws into the mask instead of onto the screen.
    bool isMask = false;
    float maskCutoff = 0.3f;
    /// Clips to a rectangle in pixels; -1 for none.
    int clip = -1;

    bool operator==(const DrawState&) const = default;
};

/// The triangles of one camera or canvas in the order of drawing. Neighbours with equal state become one
/// batch.
class DrawList {
public:
    struct Batch {
        DrawState state;
        std::uint32_t firstIndex = 0;
        std::uint32_t indexCount = 0;
    };

    void Clear();
    /// Room for a shape: the caller fills the vertices and indices, which count from the shape's own first
    /// vertex.
    struct Shape {
        std::span<Vertex> vertices;
        std::span<std::uint32_t> indices;
        /// To be added to each index.
        std::uint32_t base;
    };
    Shape Add(const DrawState& state, std::size_t vertexCount, std::size_t indexCount);
    /// Corners: bottom left, top left, top right, bottom right. `part` is what the quad covers of its sprite,
    /// 0 to 1.
    void AddQuad(const DrawState& state, const std::array<vec3, 4>& corners, vec2 uvMin, vec2 uvMax,
                 std::uint32_t color, const Rectangle& part = {{0, 0}, {1, 1}});
    /// Adds the shapes of another list, with the states and vertices that these make of the old ones.
    template <class StateOf, class VertexOf>
    void Append(const DrawList& other, StateOf&& stateOf, VertexOf&& vertexOf);
    int AddClip(const Rectangle& pixels);
    /// A fresh mask, empty everywhere. Shapes with `isMask` and this level open it; shapes with a mask test
    /// and this level are tested against it, until the next mask begins.
    std::uint8_t BeginMask();

    std::span<const Batch> Batches() const { return batches; }
    std::span<const Vertex> Vertices() const { return vertices; }
    std::span<Vertex> Vertices() { return vertices; }
    std::span<const std::uint32_t> Indices() const { return indices; }
    const Rectangle& Clip(int index) const { return clips[index]; }

    /// Whose view is drawn; nothing over the screen.
    const Camera* camera = nullptr;

private:
    std::vector<Batch> batches;
    std::vector<Vertex> vertices;
    std::vector<std::uint32_t> indices;
    std::vector<Rectangle> clips;
    std::uint8_t lastMask = 0;
};

template <class StateOf, class VertexOf>
void DrawList::Append(const DrawList& other, StateOf&& stateOf, VertexOf&& vertexOf) {
    std::size_t newVertices = other.vertices.size();
    std::uint32_t base = 0;
    for (const Batch& batch : other.batches) {
        // The vertices come along with the first batch; the others only add their indices.
        const Shape shape = Add(stateOf(batch.state), newVertices, batch.indexCount);
        if (newVertices > 0) {
            base = shape.base;
            std::transform(other.vertices.begin(), other.vertices.end(), shape.vertices.begin(), vertexOf);
            newVertices = 0;
        }
        const auto known = other.Indices().subspan(batch.firstIndex, batch.indexCount);
        std::transform(known.begin(), known.end(), shape.indices.begin(),
                       [=](std::uint32_t index) { return base + index; });
    }
}

}
