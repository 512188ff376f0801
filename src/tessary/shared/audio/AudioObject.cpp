#include "tessary/shared/audio/AudioObject.h"

#include "engine/sound/AudioSource.h"
#include "tessary/shared/audio/AudioController.h"
#include "tessary/shared/audio/LivelyPlace.h"

namespace Tessary::Shared {

namespace {
const engine::Registered<AudioObject> registered{"AudioObject"};
}

void AudioObject::OnWake() {
    audioSource = Object().Get<engine::AudioSource>();
}

void AudioObject::PlaySound(const Asset<engine::AudioClip>& clip, const SoundOptions& options) {
    ++uses;
    fadeTweenId.Cancel();
    audioSource->SetClip(clip);
    audioSource->isSpatial = options.spatial;
    audioSource->isLooping = options.loop;
    const float volume = options.volume * LivelyPlace::VolumeOf(Object(), options.loop);
    audioSource->volume = options.fadeInTime > 0 ? 0 : volume;
    audioSource->Play();
    if (options.fadeInTime > 0) FadeTo(volume, options.fadeInTime, {});
    if (!options.loop && options.returnToPoolAfter) AudioController::ReturnAfterClip(*this);
}

void AudioObject::Stop(float fadeOutTime) {
    fadeTweenId.Cancel();
    if (!audioSource) return;
    if (fadeOutTime > 0) {
        FadeTo(0, fadeOutTime, {this, [this] { audioSource->Stop(); }});
    } else {
        EndClip();
    }
}

void AudioObject::StopAndReturnToPool(float fadeOutTime) {
    fadeTweenId.Cancel();
    const auto giveBack = [this] {
        EndClip();
        AudioController::ReturnToPool(*this);
    };
    if (fadeOutTime > 0 && audioSource) {
        FadeTo(0, fadeOutTime, {this, giveBack});
    } else {
        giveBack();
    }
}

void AudioObject::EndClip() {
    if (audioSource) audioSource->SetClip({});
}

void AudioObject::FadeTo(float volume, float time, Action onEnd) {
    fadeTweenId = engine::Tween::Value(this, audioSource->volume, volume, time,
                                       {this, [this](float value) { SetVolume(value); }},
                                       {.easing = engine::Ease::InSine, .onEnd = std::move(onEnd)});
}

void AudioObject::SetVolume(float volume) {
    if (audioSource) audioSource->volume = volume;
}

void AudioObject::SetSoundEnabled(bool enabled) {
    if (audioSource) audioSource->isMuted = !enabled;
}

void AudioObject::SetSpatialSettings(float min, float max, const engine::Curve& rolloff) {
    if (audioSource) audioSource->SetRolloff(min, max, rolloff);
}

void AudioObject::SetTime(float seconds) {
    if (audioSource) audioSource->SetPlaybackTime(seconds);
}

float AudioObject::GetTime() const {
    return audioSource ? audioSource->PlaybackTime() : 0;
}

bool AudioObject::IsPlaying() const {
    return audioSource && audioSource->IsPlaying();
}

Asset<engine::AudioClip> AudioObject::AudioClip() const {
    return audioSource ? audioSource->Clip() : Asset<engine::AudioClip>();
}

}
