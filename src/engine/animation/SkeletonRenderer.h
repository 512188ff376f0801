/*
 * Joins Renderer with AnimatedSkeleton, so that a skeleton can be drawn, measured and culled like
 * other things in the world.
 */
#pragma once
#include "engine/animation/AnimatedSkeleton.h"
#include "engine/drawing/Renderer.h"

namespace engine {

/// An animated skeleton in the world.
class SkeletonRenderer : public Renderer, public AnimatedSkeleton {
public:
    void Draw(DrawList& list, DrawState state) override;
    Bounds WorldBounds() const override;
    bool ReachesInto(const Frustum& picture) override;

    SceneObject& Host() const override { return Object(); }
    // Skeletons are measured in world units already.
    float Units() const override { return 1; }

    void Fields(FieldVisitor& field) override;

protected:
    void OnEnable() override;
    void OnDisable() override;
    void OnDestroy() override;

    void OnPosed(const Skeleton& bones) override;

private:
    // In the object's own space, as of the last pose; moving the object doesn't make it stale.
    Rectangle drawnBounds;
};

}
