#include "tessary/hexgame/goals/RequirementsHoloPet.h"

#include "engine/animation/SkeletonRenderer.h"

namespace Tessary::HexGame {

namespace {
const engine::Registered<RequirementsHoloPet> registered{"RequirementsHoloPet"};
}

void RequirementsHoloPet::Fields(engine::FieldVisitor& field) {
    RequirementsCharacterBase::Fields(field);
    field("skeletonAnimation", skeletonAnimation);
    field("idleAnim", idleAnim);
    field("waitForHitAnim", waitForHitAnim);
    field("reactToHitAnim", reactToHitAnim);
    field("happyAnim", happyAnim);
}

void RequirementsHoloPet::Init() {
    RequirementsCharacterBase::Init();
    isGameWon = false;
    ResetAnimation();
    currentState = HoloPetState::None;
    SetState(HoloPetState::Idle);
}

void RequirementsHoloPet::ReactToGameOver(bool won) {
    isGameWon = won;
    if (won) SetState(HoloPetState::Happy);
}

void RequirementsHoloPet::SetState(HoloPetState newState) {
    if (currentState == newState) return;
    currentState = newState;
    switch (newState) {
        case HoloPetState::None:
            break;
        case HoloPetState::Idle:
            PlayAnimation(idleAnim, true);
            break;
        case HoloPetState::WaitForHit:
            PlayAnimation(waitForHitAnim, true);
            break;
        case HoloPetState::ReactToHit:
            PlayAnimation(reactToHitAnim, false)->OnComplete.Add(this, [this] {
                SetState(isGameWon ? HoloPetState::Happy : HoloPetState::Idle);
            });
            break;
        case HoloPetState::Happy:
            PlayAnimation(happyAnim, true);
            break;
    }
}

}
