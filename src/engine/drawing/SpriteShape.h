#pragma once
#include "engine/drawing/DrawList.h"
#include "engine/drawing/Sprite.h"

namespace engine {

/// How a sprite fills an area of another size than its own: its borders keep their width, or it is repeated.
enum class SpriteFit { Sliced, Tiled };

/// Adds a sprite that fills `area`, a rectangle in the local units of `world`. A unit has `pixelsPerUnit` art
/// pixels: 100 in the world, 1 in a canvas.
void AddSprite(DrawList& list, const DrawState& state, const mat4& world, const Sprite& sprite,
               const Rectangle& area, SpriteFit fit, float pixelsPerUnit, std::uint32_t color);

/// Bottom left, top left, top right, bottom right in the world.
std::array<vec3, 4> Corners(const mat4& world, const Rectangle& area);

}
