#pragma once
#include <vector>

#include "engine/drawing/DrawList.h"

namespace engine {

class Canvas;
class Graphic;

/// Adds the triangles of everything below a canvas, in the world. Renderers among the elements are drawn in
/// their place, those with an order below or above 0 behind or before all others.
void PaintCanvas(const Canvas& canvas, DrawList& list);

/// Adds what catches touches under a point on the screen, the topmost last.
void AddHits(const Canvas& canvas, vec2 pixel, std::vector<Graphic*>& hits);

}
