#pragma once
#include <optional>
#include <span>
#include <vector>

#include "engine/maths/Curve.h"
#include "tessary/Tessary.h"

namespace engine {
class AudioClip;
class AudioSource;
}

namespace Tessary::Shared {

class AudioObject;

struct SoundOptions {
    /// Heard from where its object is, instead of everywhere alike.
    bool spatial = false;
    bool loop = false;
    float fadeInTime = 0;
    float volume = 1;
    /// When its clip has ended. Otherwise, and always after a loop, the caller gives the object back.
    bool returnToPoolAfter = true;
};

/// Plays all that is heard in the game: one piece of music in a loop, and every other sound on an object of a
/// pool. Two saved switches mute the two kinds.
class AudioController : public Component {
public:
    static constexpr std::string_view MUSIC_ENABLED_KEY = "music_enabled";
    static constexpr std::string_view SOUNDS_ENABLED_KEY = "sounds_enabled";
    static Ref<AudioController> Instance;

    using Clip = Asset<engine::AudioClip>;

    /// Nothing happens when this clip is on already. With `continues` it begins where the one before it was.
    static void PlayBackgroundMusic(const Clip& clip, bool continues);
    static void StopBackgroundMusic();

    /// From beginning to end, wherever the camera is. A missing sound is not heard.
    static void PlayOnce(const Clip& clip, float volume = 1);
    /// The same from where the object is.
    static void PlaySoundAt(const Clip& clip, SceneObject& source, float volume = 1);
    static AudioObject* PlaySound(const Clip& clip, const SoundOptions& options = {});
    /// Nothing for an empty list.
    static AudioObject* PlayRandomSound(std::span<const Clip> clips, const SoundOptions& options = {});
    /// Moves and dies with the target; nothing without one.
    static AudioObject* PlaySoundOnObject(const Clip& clip, SceneObject* target, const SoundOptions& options);
    static AudioObject* PlayRandomSoundOnObject(std::span<const Clip> clips, SceneObject* target,
                                                const SoundOptions& options);
    /// On an object that the caller holds already.
    static void PlaySoundOnAudioObject(const Clip& clip, AudioObject* object, const SoundOptions& options);
    /// For the handler of a click; buttons make no sound of their own.
    static void PlayButtonClick();

    static bool MusicEnabled() { return musicEnabled; }
    static bool SoundsEnabled() { return soundsEnabled; }
    void ToggleMusic(bool enable);
    void ToggleSounds(bool enable) { SetSoundsEnabled(enable); }
    void SetSoundsEnabled(bool enable);

    /// Sounds are at full volume up to the distance at which the camera sees the screen's side edge, and
    /// silent that much beyond it.
    void CalculateSourceDistance(float distanceDifference, std::optional<float> orthographicSize = {});

    static void ReturnToPool(AudioObject& object);
    /// When its clip has ended, unless it has been put to another use by then.
    static void ReturnAfterClip(AudioObject& object);

    void Fields(engine::FieldVisitor& field) override;

protected:
    void OnWake() override;
    void OnStart() override;

private:
    AudioObject& TakeFromPool();
    void OnSceneChanged();

    Ref<AudioObject> audioObject;
    Ref<engine::AudioSource> backgroundMusicSource;
    Clip buttonClickSFX;

    /// Handed out and not yet returned.
    std::vector<Ref<AudioObject>> audioObjects;
    /// The last one returned is the next one taken.
    std::vector<Ref<AudioObject>> audioObjectPool;
    engine::Curve customRolloff;
    float minDistance = 0;
    float maxDistance = 0;
    static inline bool musicEnabled = true;
    static inline bool soundsEnabled = true;
};

}
