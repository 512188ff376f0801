#include "tessary/shared/animation/TrackSounds.h"

#include "engine/sound/AudioClip.h"
#include "engine/time/Random.h"
#include "tessary/shared/audio/AudioController.h"
#include "tessary/shared/audio/AudioObject.h"

namespace Tessary::Shared {

TrackSounds::~TrackSounds() {
    while (!audioSources.empty()) Silence(audioSources.begin()->first);
}

void TrackSounds::Play(AnimationTrack track, std::span<const Asset<engine::AudioClip>> clips, bool loop,
                       SceneObject& carrier) {
    const Asset<engine::AudioClip> clip = clips.empty() ? nullptr : engine::Random::Pick(clips);
    if (!clip) return Silence(track);

    Ref<AudioObject>& source = audioSources[track];
    if (source) {
        AudioController::PlaySoundOnAudioObject(
            clip, source.Get(),
            {.spatial = true, .loop = loop, .volume = volume, .returnToPoolAfter = false});
    } else {
        source = AudioController::PlaySoundOnObject(
            clip, &carrier, {.spatial = true, .loop = loop, .volume = volume, .returnToPoolAfter = false});
    }
}

void TrackSounds::Pause(AnimationTrack track) {
    if (const auto found = audioSources.find(track); found != audioSources.end() && found->second)
        found->second->Stop(0);
}

void TrackSounds::Silence(AnimationTrack track) {
    const auto found = audioSources.find(track);
    if (found == audioSources.end()) return;
    if (found->second) found->second->StopAndReturnToPool(0);
    audioSources.erase(found);
}

}
