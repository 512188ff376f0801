#pragma once
#include "tessary/effects/SpineVfx.h"
#include "tessary/effects/TargetingVfxBase.h"

namespace Tessary::HexGame {

/// An animation of a skeleton reaches all cells at one moment.
class SpineTargetingVfxBase : public TargetingVfxBase {
public:
    void Fields(engine::FieldVisitor& field) override;

protected:
    /// Either sound may be none. The second one comes with the hits.
    void PlayAnimation(const std::string& animation, float callbackDelay, TargetingMove move,
                       Asset<engine::AudioClip> sfx, Asset<engine::AudioClip> destroySfx);

private:
    Routine WaitForAnimation(float callbackDelay, float length, TargetingMove move);
    void Hit() { std::exchange(hit, {})(); }

    Ref<engine::SkeletonRenderer> skeletonAnimation;
    /// It hits at the first event of the animation instead of after a time.
    bool eventCallback = false;
    /// Otherwise it is gone when it has hit.
    bool waitForAnimationToFinish = false;
    /// Nothing once it has hit.
    Action hit;
};

struct ColorSpineTargetingAnimation : ColorSpineAnimation {
    /// Seconds from the start to the hit.
    float animationCallbackTime = 0;

    void Fields(engine::FieldVisitor& field);
};

struct ColorSpineAnimationSfx {
    std::vector<Asset<engine::AudioClip>> sfxList;
    /// Of the animal.
    int colorCount = 1;

    Asset<engine::AudioClip> GetRandomSfx() const;
    void Fields(engine::FieldVisitor& field);
};

/// Shows the colours of the animal whose power it is.
class ColorSpineTargetingVfx : public SpineTargetingVfxBase {
public:
    void Fields(engine::FieldVisitor& field) override;

protected:
    void PlayEffect(TargetingMove move) override;

private:
    std::vector<ColorSpineTargetingAnimation> animations;
    std::vector<ColorSpineAnimationSfx> sfx;
    Asset<engine::AudioClip> destroySfx;
};

}
