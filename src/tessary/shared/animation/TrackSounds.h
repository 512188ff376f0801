#pragma once
#include <map>
#include <span>

#include "tessary/shared/animation/AnimationTrack.h"
#include "tessary/Tessary.h"

namespace engine {
class AudioClip;
}

namespace Tessary::Shared {

class AudioObject;

/// The sounds of a character's animations: one at a time on each track, carried by its skeleton.
class TrackSounds {
public:
    TrackSounds() = default;
    TrackSounds(const TrackSounds&) = delete;
    ~TrackSounds();

    /// Of the sounds started from now on.
    float volume = 1;

    /// One of the clips, in place of what the track plays. Without clips the track falls silent.
    void Play(AnimationTrack track, std::span<const Asset<engine::AudioClip>> clips, bool loop,
              SceneObject& carrier);
    /// The next one starts sooner than after a silence.
    void Pause(AnimationTrack track);

private:
    void Silence(AnimationTrack track);

    std::map<AnimationTrack, Ref<AudioObject>> audioSources;
};

}
