#include "tessary/shared/animation/characters/AnimalAnimationsController.h"

#include "engine/sound/AudioClip.h"

namespace Tessary::Shared {

AnimalAnim AnimalAnimationsController::GetPowerAnim(int colorTypesCount) {
    if (colorTypesCount == 1) return AnimalAnim::Power_01;
    if (colorTypesCount == 2) return AnimalAnim::Power_02;
    return AnimalAnim::Power_03;
}

engine::TrackEntryRef AnimalAnimationsController::PlayAnimation(AnimalAnim anim, bool loop, float endTime) {
    return Play(TryGetAnimationData(anim), loop, endTime);
}

engine::TrackEntryRef AnimalAnimationsController::PlayAnimation(AnimalAnim anim, bool loop,
                                                                Action onComplete) {
    return Play(TryGetAnimationData(anim), loop, std::move(onComplete));
}

engine::TrackEntryRef AnimalAnimationsController::AddToPlaySequence(AnimalAnim anim, bool loop, float delay) {
    return Queue(TryGetAnimationData(anim), loop, delay);
}

engine::TrackEntryRef AnimalAnimationsController::PlayAnimation(AnimalAnimBundle bundle, bool loop,
                                                                float endTime) {
    return Play(animationsData->TryGetRandomAnimationData(bundle), loop, endTime);
}

engine::TrackEntryRef AnimalAnimationsController::PlayAnimation(AnimalAnimBundle bundle, bool loop,
                                                                Action onComplete) {
    return Play(animationsData->TryGetRandomAnimationData(bundle), loop, std::move(onComplete));
}

engine::TrackEntryRef AnimalAnimationsController::AddToPlaySequence(AnimalAnimBundle bundle, bool loop,
                                                                    float delay) {
    return Queue(animationsData->TryGetRandomAnimationData(bundle), loop, delay);
}

template <class EndTimeOrCallback>
engine::TrackEntryRef AnimalAnimationsController::Play(const AnimalAnimationReference* reference, bool loop,
                                                       EndTimeOrCallback end) {
    if (!reference) return nullptr;
    PlaySfx(*reference, loop);
    return animController.PlayAnimation(reference->SkeletonName(), reference->TrackIndex(), loop,
                                        std::move(end));
}

engine::TrackEntryRef AnimalAnimationsController::Queue(const AnimalAnimationReference* reference, bool loop,
                                                        float delay) {
    if (!reference) return nullptr;
    auto entry =
        animController.AddToPlaySequence(reference->SkeletonName(), reference->TrackIndex(), loop, delay);
    if (entry) entry->OnStart.Add(this, [this, reference, loop] { PlaySfx(*reference, loop); });
    return entry;
}

void AnimalAnimationsController::PlaySfx(const AnimalAnimationReference& reference, bool loop) {
    sounds.Play(reference.Track(), reference.SfxOf(species), loop, SkeletonObject());
}

void AnimalAnimationsController::ResetTrack(AnimationTrack track) {
    AnimationsControllerBase::ResetTrack(track);
    sounds.Pause(track);
}

void AnimalAnimationsController::ResetAllTracks() {
    for (const auto track : {AnimationTrack::Movement, AnimationTrack::Direction, AnimationTrack::Emotion})
        ResetTrack(track);
}

}
