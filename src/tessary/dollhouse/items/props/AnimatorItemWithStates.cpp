#include "tessary/dollhouse/items/props/AnimatorItemWithStates.h"

#include "engine/animation/Animator.h"
#include "tessary/dollhouse/items/animation/Repetition.h"

using engine::Random;

namespace Tessary::Dollhouse {

namespace {
const engine::Registered<AnimatorItemWithStates> registered{"AnimatorItemWithStates"};
}

void AnimatorItemWithStates::Fields(engine::FieldVisitor& field) {
    BackgroundItemWithStatesBase::Fields(field);
    field("animator", animator);
    field("idleAnimations", idleAnimations);
    field("loopIdleAnimations", loopIdleAnimations);
    field("clickAnimations", clickAnimations);
    field("transitionAnimationToClick", transitionAnimationToClick);
    field("transitionAnimationToIdle", transitionAnimationToIdle);
}

void AnimatorItemWithStates::Init(bool isLocked) {
    BackgroundItemWithStatesBase::Init(isLocked);
    animator->speed = isLocked ? 0 : 1;
}

void AnimatorItemWithStates::SetDefaultState() {
    if (!idleAnimations.empty()) PlayIdle();
}

void AnimatorItemWithStates::SetClickedState() {
    if (transitionAnimationToClick.empty()) return PlayRandomClick();
    Play(transitionAnimationToClick, {this, &AnimatorItemWithStates::PlayRandomClick});
}

void AnimatorItemWithStates::SetNotClickedState() {
    if (transitionAnimationToIdle.empty()) return PlayRandomIdle();
    Play(transitionAnimationToIdle, {this, &AnimatorItemWithStates::PlayRandomIdle});
}

void AnimatorItemWithStates::PlayRandomClick() {
    if (!clickAnimations.empty()) Play(Random::Pick(clickAnimations), {});
}

void AnimatorItemWithStates::PlayRandomIdle() {
    if (idleAnimations.empty()) return Play(std::string(engine::Animator::EmptyState), {});
    currentIdleAnimationIndex = PickAnother(idleAnimations.size(), currentIdleAnimationIndex);
    PlayIdle();
}

void AnimatorItemWithStates::PlayIdle() {
    const Action next = loopIdleAnimations ? Action(this, &AnimatorItemWithStates::PlayRandomIdle) : Action();
    Play(idleAnimations[currentIdleAnimationIndex], next);
}

void AnimatorItemWithStates::Play(const std::string& clip, Action onEnd) {
    ending.Cancel();
    animator->Play(clip);
    if (onEnd) ending = engine::Tween::Call(this, animator->Length(clip), std::move(onEnd));
}

}
