#pragma once
#include "tessary/Tessary.h"

namespace engine {
class AnimatedSkeleton;
class Material;
}

namespace Tessary::HexGame {

class LessonLight;

/// Darkens a skeleton in tutorials: copies of the tutorial's material stand in for the skeleton's own.
class SkeletonDimming {
public:
    /// `sources` are what it is drawn with. Those that are dimmed already stay as they are.
    void Begin(engine::AnimatedSkeleton& skeleton, const std::vector<Asset<engine::Material>>& sources,
               const LessonLight& light);
    /// Of the overlay's present strength.
    void SetAlpha(float newAlpha);
    float Alpha() const { return alpha; }
    /// From `Begin` to `End`, also while it is in the light.
    bool IsOn() const { return !overrides.empty(); }
    void End(engine::AnimatedSkeleton& skeleton);

private:
    struct Override {
        Asset<engine::Material> source;
        Asset<engine::Material> copy;
    };
    std::vector<Override> overrides;
    Ref<const LessonLight> tutorial;
    float alpha = 0;
};

}
