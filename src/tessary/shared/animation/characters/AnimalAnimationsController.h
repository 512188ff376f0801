#pragma once
#include "tessary/shared/animation/AnimationsControllerBase.h"
#include "tessary/shared/animation/characters/AnimalAnimationsData.h"
#include "tessary/shared/animation/TrackSounds.h"

namespace Tessary::Shared {

/// Plays an animal's animations, each with its sound.
class AnimalAnimationsController : public AnimationsControllerBase<AnimalAnim, AnimalAnimationsData> {
public:
    AnimalAnimationsController(engine::AnimatedSkeleton& skeleton, AnimalSpeciesType species,
                               Asset<AnimalAnimationsData> data)
        : AnimationsControllerBase(skeleton, std::move(data)), species(species) {}

    /// For an animal that hits so many colours of tiles.
    static AnimalAnim GetPowerAnim(int colorTypesCount);

    /// Of the sounds started from now on.
    void SetVolume(float volume) { sounds.volume = volume; }

    engine::TrackEntryRef PlayAnimation(AnimalAnim anim, bool loop, float endTime) override;
    engine::TrackEntryRef PlayAnimation(AnimalAnim anim, bool loop, Action onComplete = {}) override;
    engine::TrackEntryRef AddToPlaySequence(AnimalAnim anim, bool loop, float delay) override;
    /// One of the bundle, picked anew by each call.
    engine::TrackEntryRef PlayAnimation(AnimalAnimBundle bundle, bool loop, float endTime);
    engine::TrackEntryRef PlayAnimation(AnimalAnimBundle bundle, bool loop, Action onComplete = {});
    engine::TrackEntryRef AddToPlaySequence(AnimalAnimBundle bundle, bool loop, float delay);

    void ResetTrack(AnimationTrack track) override;
    void ResetAllTracks();

private:
    template <class EndTimeOrCallback>
    engine::TrackEntryRef Play(const AnimalAnimationReference* reference, bool loop, EndTimeOrCallback end);
    engine::TrackEntryRef Queue(const AnimalAnimationReference* reference, bool loop, float delay);
    void PlaySfx(const AnimalAnimationReference& reference, bool loop);

    TrackSounds sounds;
    /// In whose voice it speaks.
    AnimalSpeciesType species;
};

}
