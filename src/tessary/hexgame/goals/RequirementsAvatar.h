#pragma once
#include <functional>

#include "tessary/hexgame/goals/RequirementsCharacterBase.h"
#include "tessary/shared/animation/Direction.h"

namespace Tessary::Avatar {
class AvatarController;
}

namespace Tessary::HexGame {

/// The child's own avatar opens its arms and catches.
class RequirementsAvatar : public RequirementsCharacterBase {
public:
    void Init() override;
    void ReactToGameOver(bool won) override;
    engine::SkeletonRenderer& SkeletonAnimation() const override;

    void Fields(engine::FieldVisitor& field) override;

protected:
    void OnFirstParticleSpawned() override { SetState(AvatarState::Collecting); }
    void OnLastParticleDestroyed() override { SetState(AvatarState::ReactToCollect); }

private:
    enum class AvatarState { None, Idle, Collecting, ReactToCollect, Happy, Sad };

    static constexpr Shared::Direction AVATAR_DIRECTION = Shared::Direction::Right;

    void SetState(AvatarState newState);
    void PlayIdle();
    /// `next` follows at the end, unless the avatar does something else by then.
    template <class Animation>
    void Play(Animation animation, bool loop, bool playSfx, std::function<void()> next = {});

    Ref<Avatar::AvatarController> avatarController;
    AvatarState currentState = AvatarState::None;
    bool isGameOver = false;
    bool isGameWon = false;
};

}
