#pragma once
#include "engine/animation/AnimatedSkeleton.h"
#include "engine/ui/Graphic.h"

namespace engine {

/// An animated skeleton among the elements of a canvas. It stands at the pivot of its rectangle; a pixel of
/// its art is a unit there.
class SkeletonGraphic : public Graphic, public AnimatedSkeleton {
public:
    SceneObject& Host() const override { return Object(); }
    float Units() const override;

    void Fields(FieldVisitor& field) override;

protected:
    void OnEnable() override;
    void OnDisable() override;
    void OnDestroy() override;

    void Fill(DrawList& list, DrawState state, float pixelsPerUnit) override;
    void OnPosed(const Skeleton& bones) override;
};

}
