#pragma once
#include "tessary/dollhouse/items/props/BackgroundItemWithStatesBase.h"

namespace engine {
class Animator;
}

namespace Tessary::Dollhouse {

/// A prop that plays clips, some while it is left alone and some when it is tapped.
class AnimatorItemWithStates : public BackgroundItemWithStatesBase {
public:
    void Init(bool isLocked) override;

    void Fields(engine::FieldVisitor& field) override;

protected:
    void SetDefaultState() override;
    void SetClickedState() override;
    void SetNotClickedState() override;

private:
    /// Another one than the last, if there are several.
    void PlayRandomIdle();
    void PlayIdle();
    void PlayRandomClick();
    void Play(const std::string& clip, Action onEnd);

    Ref<engine::Animator> animator;
    std::vector<std::string> idleAnimations;
    bool loopIdleAnimations = false;
    std::vector<std::string> clickAnimations;
    // On the way there and back; may be empty.
    std::string transitionAnimationToClick;
    std::string transitionAnimationToIdle;

    int currentIdleAnimationIndex = 0;
    engine::TweenSlot ending;
};

}
