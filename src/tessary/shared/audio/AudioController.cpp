#include "tessary/shared/audio/AudioController.h"

#include "engine/drawing/Camera.h"
#include "engine/objects/Scenes.h"
#include "engine/sound/AudioSource.h"
#include "engine/time/Random.h"
#include "quillory/base/indicators/IndicatorManager.h"
#include "quillory/base/saved_data/Saved.h"
#include "tessary/shared/audio/AudioObject.h"
#include "tessary/shared/maths/CameraUtils.h"

namespace Tessary::Shared {

using ::Quillory::IndicatorManager;
using ::Quillory::IndicatorType;
using ::Quillory::Saved;

namespace {

const engine::Registered<AudioController> registered{"AudioController"};

// Only a 1 is on.
Saved<int> savedMusic{std::string(AudioController::MUSIC_ENABLED_KEY), 1};
Saved<int> savedSounds{std::string(AudioController::SOUNDS_ENABLED_KEY), 1};

/// How far beyond the edge of the screen sounds can still be heard, in world units.
constexpr float AudibleBeyondScreen = 2;

}

Ref<AudioController> AudioController::Instance;

void AudioController::Fields(engine::FieldVisitor& field) {
    Component::Fields(field);
    field("audioObject", audioObject);
    field("backgroundMusicSource", backgroundMusicSource);
    field("buttonClickSFX", buttonClickSFX);
}

void AudioController::OnWake() {
    if (Instance) return Object().Destroy();
    Instance = this;
    Listen(engine::Scenes::SceneChanged, &AudioController::OnSceneChanged);
    soundsEnabled = savedSounds == 1;
    musicEnabled = savedMusic == 1;
    backgroundMusicSource->isMuted = !musicEnabled;
}

void AudioController::OnStart() {
    Listen(IndicatorManager::GetController(IndicatorType::Music).OnValueChanged,
           &AudioController::ToggleMusic);
    Listen(IndicatorManager::GetController(IndicatorType::Sounds).OnValueChanged,
           &AudioController::ToggleSounds);
}

void AudioController::OnSceneChanged() {
    CalculateSourceDistance(AudibleBeyondScreen);
}

void AudioController::PlayBackgroundMusic(const Clip& clip, bool continues) {
    engine::AudioSource& music = *Instance->backgroundMusicSource;
    if (music.Clip() == clip) return;
    const float start = continues ? music.PlaybackTime() : 0;
    music.SetClip(clip);
    music.isLooping = true;
    music.isMuted = !musicEnabled;
    music.Play();
    if (clip) music.SetPlaybackTime(std::clamp(start, 0.0f, clip->Length()));
}

void AudioController::StopBackgroundMusic() {
    Instance->backgroundMusicSource->SetClip({});
}

AudioObject& AudioController::TakeFromPool() {
    AudioObject* taken = nullptr;
    while (!taken && !audioObjectPool.empty()) {
        const Ref<AudioObject> last = audioObjectPool.back();
        audioObjectPool.pop_back();
        if (last && last->AudioSourceExists()) taken = last.Get();
    }
    if (!taken) taken = &engine::Instantiate(*audioObject, &Object());
    taken->SetSpatialSettings(minDistance, maxDistance, customRolloff);
    return *taken;
}

void AudioController::PlayOnce(const Clip& clip, float volume) {
    if (clip) PlaySound(clip, {.volume = volume});
}

void AudioController::PlaySoundAt(const Clip& clip, SceneObject& source, float volume) {
    if (clip) PlaySoundOnObject(clip, &source, {.spatial = true, .volume = volume});
}

AudioObject* AudioController::PlaySound(const Clip& clip, const SoundOptions& options) {
    return PlaySoundOnObject(clip, &Instance->Object(), options);
}

AudioObject* AudioController::PlayRandomSound(std::span<const Clip> clips, const SoundOptions& options) {
    return clips.empty() ? nullptr : PlaySound(engine::Random::Pick(clips), options);
}

AudioObject* AudioController::PlaySoundOnObject(const Clip& clip, SceneObject* target,
                                                const SoundOptions& options) {
    if (!target) return nullptr;
    AudioObject& object = Instance->TakeFromPool();
    object.Object().SetParent(target, engine::Keep::LocalValues);
    object.Object().SetLocalPosition(vec3(0));
    object.SetSoundEnabled(soundsEnabled);
    object.PlaySound(clip, options);
    Instance->audioObjects.emplace_back(object);
    return &object;
}

AudioObject* AudioController::PlayRandomSoundOnObject(std::span<const Clip> clips, SceneObject* target,
                                                      const SoundOptions& options) {
    return clips.empty() ? nullptr : PlaySoundOnObject(engine::Random::Pick(clips), target, options);
}

void AudioController::PlaySoundOnAudioObject(const Clip& clip, AudioObject* object,
                                             const SoundOptions& options) {
    if (object) object->PlaySound(clip, options);
}

void AudioController::PlayButtonClick() {
    PlayOnce(Instance->buttonClickSFX);
}

/// The wait belongs to the controller: the object may be switched off together with what it stands on.
void AudioController::ReturnAfterClip(AudioObject& object) {
    const float length = object.AudioClip() ? object.AudioClip()->Length() : 0;
    engine::After(Instance, length, [played = Ref<AudioObject>(object), use = object.uses] {
        if (played && played->uses == use) ReturnToPool(*played);
    });
}

void AudioController::ReturnToPool(AudioObject& object) {
    auto& used = Instance->audioObjects;
    const auto found = std::find(used.begin(), used.end(), &object);
    if (found == used.end()) return;
    used.erase(found);
    ++object.uses;
    object.Object().SetParent(&Instance->Object(), engine::Keep::LocalValues);
    Instance->audioObjectPool.emplace_back(object);
}

void AudioController::ToggleMusic(bool enable) {
    savedMusic = musicEnabled = enable;
    backgroundMusicSource->isMuted = !enable;
}

void AudioController::SetSoundsEnabled(bool enable) {
    savedSounds = soundsEnabled = enable;
    std::erase_if(audioObjects, [](const auto& object) { return !object; });
    for (const auto& object : audioObjects) object->SetSoundEnabled(enable);
}

void AudioController::CalculateSourceDistance(float distanceDifference,
                                              std::optional<float> orthographicSize) {
    const engine::Camera* camera = engine::Camera::Main();
    if (!camera) return;
    const float z = camera->Object().Position().z;
    const float side =
        camera->isOrthographic ? CameraUtils::Extents(*camera, orthographicSize.value_or(camera->size)).x : 0;
    minDistance = std::sqrt(z * z + side * side);
    maxDistance = minDistance + distanceDifference;
    customRolloff = engine::Curve::Through({{maxDistance, 0}, {minDistance, 1}});

    std::erase_if(audioObjects, [](const auto& object) { return !object; });
    for (const auto& object : audioObjects)
        object->SetSpatialSettings(minDistance, maxDistance, customRolloff);
}

}
