#pragma once
#include "tessary/effects/TargetingVfxBase.h"

namespace engine {
class Animator;
class AudioClip;
}
namespace Tessary::Shared {
class AnimationEventTrigger;
}

namespace Tessary::HexGame {

/// A hamster comes, fills its cheeks, and blows the cells away. There is only ever one: while it is here,
/// others hit at once.
class HamsterTargetingVfx : public TargetingVfxBase {
public:
    void Fields(engine::FieldVisitor& field) override;

protected:
    void PlayEffect(TargetingMove move) override;
    void OnDisable() override;

private:
    Routine ShowHamster(TargetingMove move);
    void OnAnimationEvent(const std::string& eventName);
    void Explode() { std::exchange(explode, {})(); }

    Ref<SceneObject> hamster;
    /// In the world.
    vec3 hamsterPosition{0};
    Ref<engine::Animator> animator;
    std::string startAnimation;
    std::string idleAnimation;
    std::string endAnimation;
    Asset<engine::AudioClip> appearSfx;
    Asset<engine::AudioClip> destroySfx;
    Asset<engine::AudioClip> disappearSfx;
    Ref<Shared::AnimationEventTrigger> animationEventTrigger;
    /// In the last of the three animations.
    std::string explodeEventName;

    static inline bool isHamsterVisible = false;
    /// It is this one's.
    bool isHamsterHere = false;
    /// Still to come.
    Action explode;
};

}
