#pragma once
#include "engine/drawing/DrawList.h"
#include "engine/drawing/Sprite.h"

namespace engine {

/// How a sprite fills an area of another size than its own: its borders keep their width, or it is repeated.
enum class SpriteFit { Sliced, Tiled };

/// Where and how a sprite is drawn that has another size than its own.
struct SpriteShape {
    mat4 world{1};
    /// In the local units of `world`, of which each has `Sprite::PixelsPerUnit` art pixels.
    Rectangle area;
    SpriteFit fit = SpriteFit::Sliced;
    std::uint32_t color = 0xffffffff;
};
void AddSprite(DrawList& list, const DrawState& state, const Sprite& sprite, const SpriteShape& shape);

/// Bottom left, top left, top right, bottom right in the world.
std::array<vec3, 4> Corners(const mat4& world, const Rectangle& area);

}
