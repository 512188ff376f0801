#include "engine/sound/AudioSource.h"

#include <algorithm>
#include <cmath>

#include "engine/authored/Fields.h"
#include "engine/log/Log.h"
#include "engine/objects/SceneObject.h"
#include "engine/sound/AudioListener.h"
#include "engine/time/Steps.h"
#include "engine/time/Time.h"

namespace engine {

namespace {

const Registered<AudioSource> registered{"AudioSource"};

/// The device is a little behind the game: what has reached its end is still heard for so many seconds.
constexpr double RingOut = 0.1;
constexpr double Tolerance = 1e-6;

}

/// Those that are switched on.
struct AudioSources {
    static std::vector<AudioSource*>& All() {
        static auto* all = new std::vector<AudioSource*>;  // components may go after static objects
        return *all;
    }

    static void AdvanceAll() {
        if (AudioListener::IsPaused()) return;
        const double seconds = std::min(Time::UnscaledDelta(), Time::MaximumDelta());
        for (AudioSource* source : All()) source->Advance(seconds);
    }
    static void HearAll() {
        if (AudioListener::IsPaused()) return;
        for (AudioSource* source : All()) source->Hear();
    }

    static inline const AtStep advance{Step::Sounds, &AdvanceAll};
    static inline const AtStep hear{Step::Hearing, &HearAll};
};

void AudioSource::Playing::Begin(double from) {
    time = from;
    number = Mixer::NextNumber();
    firstFrame = Time::Frame();
}

void AudioSource::Playing::Advance(double seconds) {
    // Posted actions may have begun it earlier in this frame.
    if (number && firstFrame != Time::Frame()) time += seconds;
}

bool AudioSource::Playing::IsOver() const {
    return time + Tolerance >= clip->Length();
}

void AudioSource::SetClip(Asset<AudioClip> clip) {
    if (clip == main.clip) return;
    main = {.clip = std::move(clip)};
}

void AudioSource::Play() {
    if (!main.clip || !CanPlay()) return;
    main.Begin(main.number ? 0 : main.time);
}

void AudioSource::Stop() {
    main.time = 0;
    main.number = 0;
    oneShots.clear();
}

bool AudioSource::IsPlaying() const {
    return main.number && (isLooping || !main.IsOver());
}

float AudioSource::PlaybackTime() const {
    return !main.number || IsPlaying() ? static_cast<float>(main.time) : 0;
}

void AudioSource::SetPlaybackTime(float seconds) {
    const bool isPlaying = IsPlaying();
    main.time = std::clamp(seconds, 0.0f, main.clip ? main.clip->Length() : 0);
    main.number = isPlaying ? Mixer::NextNumber() : 0;
}

void AudioSource::PlayOneShot(Asset<AudioClip> clip, float volume) {
    if (!clip || !CanPlay()) return;
    oneShots.push_back({.clip = std::move(clip), .volume = volume});
    oneShots.back().Begin(0);
}

void AudioSource::PlayAt(Asset<AudioClip> clip, vec3 place, float volume) {
    SceneObject& object = SceneObject::Create("Sound");
    object.SetPersistent();
    object.SetPosition(place);
    auto& source = object.Add<AudioSource>();
    source.isSpatial = true;
    source.endsItsObject = true;
    source.PlayOneShot(std::move(clip), volume);
}

void AudioSource::SetRolloff(float newMinDistance, float newMaxDistance, Curve custom) {
    minDistance = newMinDistance;
    maxDistance = newMaxDistance;
    rolloff = Curve::Through(std::move(custom.keys));
}

bool AudioSource::CanPlay() const {
    // A component that wakes before this one may play at once.
    if (IsEnabled() && Object().IsActiveInHierarchy()) return true;
    Log::Warning("No sound comes from " + Object().Path() + ": it is inactive");
    return false;
}

float AudioSource::VolumeAt(float distance) const {
    if (!rolloff.keys.empty()) return std::clamp(rolloff.At(distance), 0.0f, 1.0f);
    if (distance <= minDistance) return 1;
    if (distance >= maxDistance) return 0;
    return (maxDistance - distance) / (maxDistance - minDistance);
}

void AudioSource::Advance(double seconds) {
    const double played = seconds * std::max(pitch, 0.0f);
    main.Advance(played);
    if (main.number && isLooping) main.time = std::fmod(main.time, main.clip->Length());
    if (main.number && main.time >= main.clip->Length() + RingOut) main = {.clip = main.clip};

    for (Playing& playing : oneShots) playing.Advance(played);
    std::erase_if(oneShots, [](const Playing& it) { return it.time >= it.clip->Length() + RingOut; });
    if (endsItsObject && oneShots.empty()) Object().Destroy();
}

void AudioSource::Hear() {
    if (!main.number && oneShots.empty()) return;
    float gain = isMuted ? 0 : volume;
    vec3 direction{0};
    if (const AudioListener* listener = isSpatial ? AudioListener::Current() : nullptr) {
        direction = listener->DirectionTo(Object().Position());
        gain *= VolumeAt(glm::length(direction));
    }
    if (main.number) Hear(main, isLooping, gain, direction);
    for (const Playing& playing : oneShots) Hear(playing, false, gain, direction);
}

void AudioSource::Hear(const Playing& playing, bool loops, float gain, vec3 direction) const {
    Mixer::Hear({.number = playing.number,
                 .samples = playing.clip.Shared(),
                 .time = playing.time,
                 .length = playing.clip->Length(),
                 .loops = loops,
                 .gain = gain * playing.volume,
                 .pitch = pitch,
                 .direction = direction});
}

void AudioSource::Fields(FieldVisitor& field) {
    Component::Fields(field);
    field("clip", main.clip);
    field("volume", volume);
    field("pitch", pitch);
    field("isMuted", isMuted);
    field("isLooping", isLooping);
    field("isSpatial", isSpatial);
    field("minDistance", minDistance);
    field("maxDistance", maxDistance);
    field("rolloff", rolloff);
}

void AudioSource::OnWake() {
    SetRolloff(minDistance, maxDistance, std::move(rolloff));  // authored keys may come in any order, too
}

void AudioSource::OnEnable() {
    AudioSources::All().push_back(this);
}

void AudioSource::OnDisable() {
    std::erase(AudioSources::All(), this);
    Stop();
}

void AudioSource::OnPause(bool /*paused*/) {
    Mixer::Silence();
}

void AudioSource::OnQuit() {
    Mixer::Silence();
}

}
