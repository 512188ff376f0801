#pragma once
#include <algorithm>

#include "engine/objects/routines/Tween.h"
#include "engine/time/Random.h"
#include "tessary/effects/VfxBase.h"

namespace engine {
class SkeletonRenderer;
}

namespace Tessary {

/// Lasts as long as an animation of its skeleton, and has hit by then.
class SpineVfxBase : public VfxBase {
public:
    void Fields(engine::FieldVisitor& field) override;

protected:
    void OnDisable() override;
    /// Hits after so many seconds.
    void PlayAnimation(const std::string& animation, float callbackDelay, Action onVfxEnded, Action onVfx);
    /// Hits at the first event of the animation.
    void PlayAnimation(const std::string& animation, Action onVfxEnded, Action onVfx);

private:
    void Begin(const std::string& animation, Action onVfxEnded, bool hitsAtEvent);
    void Hit();

    Ref<engine::SkeletonRenderer> skeletonAnimation;
    /// Nothing once it has hit.
    Action hit;
    engine::TweenSlot hitDelay;
};

/// Plays one animation and hits at once.
class BasicSpineVfx : public SpineVfxBase {
public:
    void Fields(engine::FieldVisitor& field) override;

protected:
    void PlayEffect(const TileColors& colorTypes, Action onVfxEnded, Action onVfx) override;

private:
    std::string animation;
};

/// An animation for animals of certain colours.
struct ColorSpineAnimation {
    std::string animation;
    TileColors colorTypes;

    void Fields(engine::FieldVisitor& field);
};

/// The one for exactly these colours, else any.
template <class Animation>
const Animation& SelectByColors(const std::vector<Animation>& animations, const TileColors& colors) {
    const auto found = std::ranges::find_if(animations, [&](const Animation& animation) {
        return std::ranges::is_permutation(animation.colorTypes, colors);
    });
    return found == animations.end() ? engine::Random::Pick(animations) : *found;
}

/// Shows the colours of the animal that hits.
class ColorSpineVfx : public SpineVfxBase {
public:
    void Fields(engine::FieldVisitor& field) override;

protected:
    void PlayEffect(const TileColors& colorTypes, Action onVfxEnded, Action onVfx) override;

private:
    std::vector<ColorSpineAnimation> animations;
    /// Seconds from the start to the hit.
    float animationCallbackTime = 0;
    /// It hits at the animation's first event instead.
    bool eventCallback = false;
};

}
