#pragma once
#include <span>

#include "engine/drawing/DrawList.h"
#include "engine/drawing/Sprite.h"
#include "engine/maths/Curve.h"

namespace engine {

/// How a line or a trail looks from its first point to its last.
struct RibbonLook {
    float startWidth = 0.1f;
    float endWidth = 0.1f;
    Gradient colors;
    /// Nothing for a plain colour.
    Asset<Sprite> sprite;
    /// After how much length the sprite is repeated; 0 stretches it over the whole.
    float tileLength = 0;
    /// It ends with the last tile that has room.
    bool wholeTiles = false;

    /// How far from its points the band may be seen.
    float Reach() const;

    void Fields(FieldVisitor& field);
};

/// Adds a band through points of the world that turns its face to the camera. `shown` is the share of its
/// length that is drawn.
void AddRibbon(DrawList& list, DrawState state, std::span<const vec3> points, const RibbonLook& look,
               const Color& tint, float shown = 1);

}
