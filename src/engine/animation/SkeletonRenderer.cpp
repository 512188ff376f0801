/*
 * Draws an animated skeleton as an object in the world. Each new pose leaves its bounds in
 * drawnBounds, and both the visibility test and the world bounds are worked out from them with the
 * object's present transform.
 */
#include "engine/animation/SkeletonRenderer.h"

#include <glm/common.hpp>

#include "engine/objects/SceneObject.h"

namespace engine {

namespace {
const Registered<SkeletonRenderer> registered{"SkeletonRenderer"};
}

void SkeletonRenderer::Fields(FieldVisitor& field) {
    Renderer::Fields(field);
    SkeletonFields(field);
}

void SkeletonRenderer::OnEnable() {
    Renderer::OnEnable();
    BeginUpdates();
}

void SkeletonRenderer::OnDisable() {
    EndUpdates();
    Renderer::OnDisable();
}

void SkeletonRenderer::OnDestroy() {
    ForgetEntries();
}

void SkeletonRenderer::OnPosed(const Skeleton& bones) {
    // Shadows count here, or the object could be skipped while its shadow is still in the picture.
    drawnBounds = bones.DrawnBounds();
}

void SkeletonRenderer::Draw(DrawList& list, DrawState state) {
    DrawPictures(list, state, Object().World(), color);
}

bool SkeletonRenderer::ReachesInto(const Frustum& picture) {
    return picture.Reaches({vec3(drawnBounds.min, 0), vec3(drawnBounds.Max(), 0)}, Object().World());
}

Bounds SkeletonRenderer::WorldBounds() const {
    const vec2 min = drawnBounds.min, max = drawnBounds.Max();
    // Starts as a single corner and grows by the other three, since any of them can be outermost
    // once the object is turned: a unit square turned by 45 degrees becomes about 1.41 wide.
    Bounds bounds{Object().ToWorld(vec3(min, 0)), {}};
    bounds.max = bounds.min;
    for (const vec2 corner : {vec2(min.x, max.y), max, vec2(max.x, min.y)}) {
        const vec3 point = Object().ToWorld(vec3(corner, 0));
        bounds.min = glm::min(bounds.min, point);
        bounds.max = glm::max(bounds.max, point);
    }
    return bounds;
}

}
