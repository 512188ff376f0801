#include "engine/drawing/LineRenderer.h"

#include "engine/objects/SceneObject.h"

namespace engine {

namespace {
const Registered<LineRenderer> registered{"LineRenderer"};
}

void LineRenderer::Fields(FieldVisitor& field) {
    Renderer::Fields(field);
    field("points", points);
    field("isInWorld", isInWorld);
    look.Fields(field);
    field("shown", shown);
}

std::span<const vec3> LineRenderer::WorldPoints() const {
    if (isInWorld) return points;
    worldPoints.clear();
    for (const vec3& point : points) worldPoints.push_back(Object().ToWorld(point));
    return worldPoints;
}

void LineRenderer::Draw(DrawList& list, DrawState state) {
    AddRibbon(list, state, WorldPoints(), look, color, shown);
}

Bounds LineRenderer::WorldBounds() const {
    return BoundsAround(WorldPoints(), std::max(look.startWidth, look.endWidth) / 2, Object().Position());
}

bool LineRenderer::ReachesInto(const Frustum& picture) {
    return picture.Reaches(BoundsAround(WorldPoints(), look.Reach(), Object().Position()));
}

}
