#include "tessary/hexgame/goals/RequirementsFroggyBin.h"

#include <utility>

#include "engine/animation/SkeletonRenderer.h"
#include "engine/sound/AudioClip.h"
#include "tessary/shared/audio/AudioController.h"
#include "tessary/shared/audio/AudioObject.h"

namespace Tessary::HexGame {

namespace {
const engine::Registered<RequirementsFroggyBin> registered{"RequirementsFroggyBin"};
}

void RequirementsFroggyBin::Fields(engine::FieldVisitor& field) {
    RequirementsCharacterBase::Fields(field);
    field("skeletonAnimation", skeletonAnimation);
    field("idleAnim", idleAnim);
    field("mouthOpenAnim", mouthOpenAnim);
    field("mouthCloseAnim", mouthCloseAnim);
    field("mouthChewAnim", mouthChewAnim);
    field("happyReactToFoodAnim", happyReactToFoodAnim);
    field("happyAnim", happyAnim);
    field("chewSfx", chewSfx);
    field("happySfx", happySfx);
}

void RequirementsFroggyBin::Init() {
    RequirementsCharacterBase::Init();
    isGameWon = false;
    ResetAnimation();
    currentState = FroggyBinState::None;
    SetState(FroggyBinState::Idle);
}

void RequirementsFroggyBin::ReactToGameOver(bool won) {
    isGameWon = won;
    if (won) SetState(FroggyBinState::Happy);
}

bool RequirementsFroggyBin::IsCollectingHitParticles() const {
    return currentState == FroggyBinState::MouthOpen || currentState == FroggyBinState::MouthClosing;
}

void RequirementsFroggyBin::SetState(FroggyBinState newState) {
    if (currentState == newState) return;
    const FroggyBinState previousState = std::exchange(currentState, newState);
    StopSound();
    switch (newState) {
        case FroggyBinState::None:
            break;
        case FroggyBinState::Idle:
            PlayAnimation(idleAnim, true);
            break;
        case FroggyBinState::MouthOpen:
            PlayAnimation(mouthOpenAnim, true);
            break;
        case FroggyBinState::MouthClosing:
            PlaySound(chewSfx);
            PlayAnimation(mouthCloseAnim, false);
            AddAnimation(mouthChewAnim, false, 0)->OnComplete.Add(this, [this] {
                SetState(FroggyBinState::ReactToFood);
            });
            break;
        case FroggyBinState::ReactToFood:
            PlaySound(happySfx);
            PlayAnimation(happyReactToFoodAnim, false)->OnComplete.Add(this, [this] {
                SetState(isGameWon ? FroggyBinState::Happy : FroggyBinState::Idle);
            });
            break;
        case FroggyBinState::Happy:
            if (previousState != FroggyBinState::ReactToFood) PlaySound(happySfx);
            PlayAnimation(happyAnim, true);
            break;
    }
}

void RequirementsFroggyBin::PlaySound(const Asset<engine::AudioClip>& clip) {
    audioObject = Shared::AudioController::PlaySound(clip, {.returnToPoolAfter = false});
}

void RequirementsFroggyBin::StopSound() {
    if (audioObject) audioObject->StopAndReturnToPool(0);
    audioObject = nullptr;
}

}
