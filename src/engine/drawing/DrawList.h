#pragma once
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

enum class MaskTest : std::uint8_t { None, VisibleInside, VisibleOutside };

/// What must be equal for two shapes to be drawn by one call.
struct DrawState {
    /// Nothing for plain colours.
    const Texture* texture = nullptr;
    /// Nothing for the plain sprite shader.
    const Material* material = nullptr;
    /// A renderer's own values over the material's; it must live until the frame is drawn.
    const Properties* overrides = nullptr;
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
    int AddClip(const Rectangle& pixels);
    /// A fresh mask, empty everywhere. Shapes with `isMask` and this level open it; shapes with a mask test
    /// and this level are tested against it, until the next mask begins.
    std::uint8_t BeginMask();

    std::span<const Batch> Batches() const { return batches; }
    std::span<const Vertex> Vertices() const { return vertices; }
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

}
