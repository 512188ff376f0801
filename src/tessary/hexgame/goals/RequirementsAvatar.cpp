#include "tessary/hexgame/goals/RequirementsAvatar.h"

#include "engine/animation/SkeletonRenderer.h"
#include "tessary/avatar/AvatarController.h"
#include "tessary/avatar/AvatarData.h"

namespace Tessary::HexGame {

using Shared::AvatarAnim;
using Shared::AvatarAnimBundle;
using Tessary::AvatarType;

namespace {
const engine::Registered<RequirementsAvatar> registered{"RequirementsAvatar"};
}

void RequirementsAvatar::Fields(engine::FieldVisitor& field) {
    RequirementsCharacterBase::Fields(field);
    field("avatarController", avatarController);
}

void RequirementsAvatar::Init() {
    RequirementsCharacterBase::Init();
    isGameOver = false;
    AvatarType avatarType;
    avatarController->SetAvatarType(Avatar::AvatarData::TryGetAvatarType(avatarType) ? avatarType
                                                                                     : AvatarType::Girl);
    avatarController->Init();
    SetState(AvatarState::Idle);
}

void RequirementsAvatar::ReactToGameOver(bool won) {
    isGameOver = true;
    isGameWon = won;
    SetState(won ? AvatarState::Happy : AvatarState::Sad);
}

engine::SkeletonRenderer& RequirementsAvatar::SkeletonAnimation() const {
    return avatarController->SkeletonAnimation();
}

void RequirementsAvatar::SetState(AvatarState newState) {
    if (currentState == newState) return;
    currentState = newState;
    switch (newState) {
        case AvatarState::None:
            break;
        case AvatarState::Idle:
            PlayIdle();
            break;
        case AvatarState::Collecting:
            Play(AvatarAnim::Reaction_Catch_Start, false, true,
                 [this] { Play(AvatarAnim::Reaction_Catch_01, true, true); });
            break;
        case AvatarState::ReactToCollect:
            Play(AvatarAnim::Reaction_Catch_End, false, true, [this] {
                Play(AvatarAnimBundle::Happy, false, true, [this] {
                    SetState(!isGameOver ? AvatarState::Idle
                             : isGameWon ? AvatarState::Happy
                                         : AvatarState::Sad);
                });
            });
            break;
        case AvatarState::Happy:
            Play(AvatarAnim::Reaction_Happy_00, false, true,
                 [this] { Play(AvatarAnimBundle::Happy, true, false); });
            break;
        case AvatarState::Sad:
            Play(AvatarAnim::Reaction_Sad_01, true, true);
            break;
    }
}

void RequirementsAvatar::PlayIdle() {
    Play(AvatarAnimBundle::Idle, false, false, [this] { PlayIdle(); });
}

template <class Animation>
void RequirementsAvatar::Play(Animation animation, bool loop, bool playSfx, std::function<void()> next) {
    Action onComplete;
    if (next)
        onComplete = {this, [this, state = currentState, next = std::move(next)] {
                          if (currentState == state) next();
                      }};
    avatarController->AnimController().PlayAnimation(animation, AVATAR_DIRECTION, loop, std::move(onComplete),
                                                     playSfx);
}

}
