#pragma once
#include "engine/drawing/DrawList.h"
#include "engine/drawing/Sprite.h"
#include "engine/ui/Image.h"

namespace engine {

// The ways in which an image lays its sprite over its rectangle. A pixel of the sprite is a unit of the
// canvas where nothing is stretched.
void AddStretched(DrawList& list, const DrawState& state, const Sprite& sprite, const Rectangle& rect);
void AddSliced(DrawList& list, const DrawState& state, const Sprite& sprite, const Rectangle& rect);
void AddTiled(DrawList& list, const DrawState& state, const Sprite& sprite, const Rectangle& rect);
void AddFilled(DrawList& list, const DrawState& state, const Sprite& sprite, const Rectangle& rect,
               Image::FillFrom from, float amount);

}
