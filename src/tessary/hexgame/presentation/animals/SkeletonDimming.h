#pragma once
#include "tessary/Tessary.h"

namespace engine {
class AnimatedSkeleton;
class Material;
}

namespace Tessary::HexGame {

class TutorialController;

/// Darkens a skeleton in tutorials: copies of the tutorial's material stand in for the skeleton's own.
class SkeletonDimming {
public:
    void Begin(engine::AnimatedSkeleton& skeleton, const TutorialController& tutorialController);
    /// Of the overlay's full strength.
    void SetAlpha(float newAlpha);
    float Alpha() const { return alpha; }
    void End(engine::AnimatedSkeleton& skeleton);

private:
    struct Override {
        Asset<engine::Material> source;
        Asset<engine::Material> copy;
    };
    std::vector<Override> overrides;
    float fullAlpha = 1;
    float alpha = 0;
};

}
