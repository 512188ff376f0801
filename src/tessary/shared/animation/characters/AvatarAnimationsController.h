#pragma once
#include <optional>

#include "tessary/shared/animation/AnimationsControllerBase.h"
#include "tessary/shared/animation/characters/AvatarAnimationsData.h"
#include "tessary/shared/animation/Direction.h"
#include "tessary/shared/animation/TrackSounds.h"

namespace Tessary::Shared {

/// Plays the boy's or the girl's animations, who face where the game wants them to.
class AvatarAnimationsController : public AnimationsControllerBase<AvatarAnim, AvatarAnimationsData> {
public:
    AvatarAnimationsController(engine::AnimatedSkeleton& skeleton, Tessary::AvatarType avatarType,
                               Asset<AvatarAnimationsData> data)
        : AnimationsControllerBase(skeleton, std::move(data)), avatarType(avatarType) {}

    /// Of the sounds started from now on.
    void SetVolume(float volume) { sounds.volume = volume; }
    /// Whose voice is heard.
    void SetAvatarType(Tessary::AvatarType newType) { avatarType = newType; }

    /// Walks to the side that it faces. A facing alone is asked for by `PlayDirectionAnimation`, not here.
    engine::TrackEntryRef PlayAnimation(AvatarAnim anim, Direction dir, bool loop, Action onComplete = {},
                                        bool playSfx = true);
    /// One of the bundle, picked anew by each call.
    engine::TrackEntryRef PlayAnimation(AvatarAnimBundle bundle, Direction dir, bool loop,
                                        Action onComplete = {}, bool playSfx = true);

    // These leave the facing alone.
    engine::TrackEntryRef PlayAnimation(AvatarAnim anim, bool loop, float endTime) override;
    engine::TrackEntryRef PlayAnimation(AvatarAnim anim, bool loop, Action onComplete = {}) override;
    engine::TrackEntryRef AddToPlaySequence(AvatarAnim anim, bool loop, float delay) override;

    static bool CanPlayDirectionAnimation(AnimationTrack track) { return track == AnimationTrack::Movement; }
    void PlayDirectionAnimation(Direction dir);

private:
    /// The animation to play for that side; nothing, and a line in the log, for a facing.
    static std::optional<AvatarAnim> TryCheckDirectionAnimation(AvatarAnim anim, Direction dir);
    engine::TrackEntryRef Play(const AvatarAnimationReference* reference, Direction dir, bool loop,
                               Action onComplete, bool playSfx);
    void PlaySfx(const AvatarAnimationReference& reference, bool playSfx);

    Tessary::AvatarType avatarType;
    TrackSounds sounds;
    /// Nothing until a facing was asked for.
    std::optional<Direction> facing;
};

}
