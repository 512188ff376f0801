#include "engine/drawing/Renderer.h"

#include "engine/drawing/RenderQueue.h"

namespace engine {

Bounds BoundsAround(std::span<const vec3> points, float margin, vec3 otherwise) {
    if (points.empty()) return {otherwise, otherwise};
    Bounds bounds{points.front(), points.front()};
    for (const vec3& point : points) bounds = {glm::min(bounds.min, point), glm::max(bounds.max, point)};
    return {bounds.min - margin, bounds.max + margin};
}

void Renderer::Fields(FieldVisitor& field) {
    Component::Fields(field);
    field("order", order);
    field("color", color);
    field("material", material);
    field("mask", mask);
}

void Renderer::OnEnable() {
    RenderQueue::Add(*this);
}

void Renderer::OnDisable() {
    RenderQueue::Remove(*this);
}

}
