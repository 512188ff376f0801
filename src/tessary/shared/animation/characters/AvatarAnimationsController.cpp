#include "tessary/shared/animation/characters/AvatarAnimationsController.h"

#include "engine/sound/AudioClip.h"

namespace Tessary::Shared {

std::optional<AvatarAnim> AvatarAnimationsController::TryCheckDirectionAnimation(AvatarAnim anim,
                                                                                 Direction dir) {
    if (anim == AvatarAnim::Left || anim == AvatarAnim::Right) {
        engine::Log::Error("Trying to play directional animation with a defined direction!");
        return {};
    }
    if (anim == AvatarAnim::WalkLeft && dir == Direction::Right) return AvatarAnim::WalkRight;
    if (anim == AvatarAnim::WalkRight && dir == Direction::Left) return AvatarAnim::WalkLeft;
    return anim;
}

engine::TrackEntryRef AvatarAnimationsController::PlayAnimation(AvatarAnim anim, Direction dir, bool loop,
                                                                Action onComplete, bool playSfx) {
    const auto checked = TryCheckDirectionAnimation(anim, dir);
    return checked ? Play(TryGetAnimationData(*checked), dir, loop, std::move(onComplete), playSfx) : nullptr;
}

engine::TrackEntryRef AvatarAnimationsController::PlayAnimation(AvatarAnimBundle bundle, Direction dir,
                                                                bool loop, Action onComplete, bool playSfx) {
    const AvatarAnimationReference* picked = animationsData->TryGetRandomAnimationData(bundle);
    if (!picked || !TryCheckDirectionAnimation(picked->AnimationName(), dir)) return nullptr;
    return Play(picked, dir, loop, std::move(onComplete), playSfx);
}

engine::TrackEntryRef AvatarAnimationsController::Play(const AvatarAnimationReference* reference,
                                                       Direction dir, bool loop, Action onComplete,
                                                       bool playSfx) {
    if (!reference) return nullptr;
    auto entry = animController.PlayAnimation(reference->SkeletonName(), reference->TrackIndex(), loop,
                                              std::move(onComplete));
    PlaySfx(*reference, playSfx);
    if (CanPlayDirectionAnimation(reference->Track())) PlayDirectionAnimation(dir);
    return entry;
}

engine::TrackEntryRef AvatarAnimationsController::PlayAnimation(AvatarAnim anim, bool loop, float endTime) {
    const AvatarAnimationReference* reference = TryGetAnimationData(anim);
    if (!reference) return nullptr;
    PlaySfx(*reference, true);
    return animController.PlayAnimation(reference->SkeletonName(), reference->TrackIndex(), loop, endTime);
}

engine::TrackEntryRef AvatarAnimationsController::PlayAnimation(AvatarAnim anim, bool loop,
                                                                Action onComplete) {
    const AvatarAnimationReference* reference = TryGetAnimationData(anim);
    if (!reference) return nullptr;
    PlaySfx(*reference, true);
    return animController.PlayAnimation(reference->SkeletonName(), reference->TrackIndex(), loop,
                                        std::move(onComplete));
}

engine::TrackEntryRef AvatarAnimationsController::AddToPlaySequence(AvatarAnim anim, bool loop, float delay) {
    const AvatarAnimationReference* reference = TryGetAnimationData(anim);
    if (!reference) return nullptr;
    auto entry =
        animController.AddToPlaySequence(reference->SkeletonName(), reference->TrackIndex(), loop, delay);
    if (entry) entry->OnStart.Add(this, [this, reference] { PlaySfx(*reference, true); });
    return entry;
}

void AvatarAnimationsController::PlaySfx(const AvatarAnimationReference& reference, bool playSfx) {
    const auto clips = playSfx ? reference.SfxOf(avatarType) : std::span<const Asset<engine::AudioClip>>();
    sounds.Play(reference.Track(), clips, false, SkeletonObject());
}

void AvatarAnimationsController::PlayDirectionAnimation(Direction dir) {
    if (facing == dir) return;
    if (dir == Direction::Neutral) {
        ResetTrack(AnimationTrack::Direction);
    } else if (const auto* reference =
                   TryGetAnimationData(dir == Direction::Left ? AvatarAnim::Left : AvatarAnim::Right)) {
        animController.PlayAnimation(reference->SkeletonName(), static_cast<int>(AnimationTrack::Direction),
                                     true);
    }
    facing = dir;
}

}
