#pragma once
#include "engine/drawing/Renderer.h"
#include "engine/drawing/Ribbon.h"

namespace engine {

/// A line through points, relative to its object or in the world.
class LineRenderer : public Renderer {
public:
    std::vector<vec3> points;
    bool isInWorld = false;
    RibbonLook look;
    /// The share of its length that is drawn, from the first point on.
    float shown = 1;

    void Draw(DrawList& list, DrawState state) override;
    Bounds WorldBounds() const override;
    bool ReachesInto(const Frustum& picture) override;

    void Fields(FieldVisitor& field) override;

private:
    std::span<const vec3> WorldPoints() const;
    mutable std::vector<vec3> worldPoints;
};

}
