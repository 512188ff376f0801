#pragma once
#include <cstdint>
#include <vector>

#include "engine/authored/Asset.h"
#include "engine/maths/Curve.h"
#include "engine/objects/Component.h"
#include "engine/sound/AudioClip.h"

namespace engine {

/// Plays clips from where its object is, and ends with it. Time in a clip is the game's own, in steps of
/// frames: it is the same whether the sound is heard, muted or has no device, and the time scale does not
/// change it.
class AudioSource : public Component {
public:
    float volume = 1;
    /// Also the speed: 2 is an octave higher and takes half the time.
    float pitch = 1;
    bool isMuted = false;
    bool isLooping = false;
    /// Comes from the object's place and fades with the distance; otherwise it is the same everywhere.
    bool isSpatial = false;

    const Asset<AudioClip>& Clip() const { return main.clip; }
    /// Another clip ends the one that plays.
    void SetClip(Asset<AudioClip> clip);

    /// From the beginning, or from where it was set to. One that plays begins again.
    void Play();
    /// One-shots end, too.
    void Stop();
    /// Whether the clip plays; one-shots do not count.
    bool IsPlaying() const;
    /// Seconds into the clip. Past its end the clip is back at its beginning.
    float PlaybackTime() const;
    void SetPlaybackTime(float seconds);

    /// Plays a clip beside whatever else this source plays.
    void PlayOneShot(Asset<AudioClip> clip, float volume = 1);
    /// Plays a clip at a place in the world. It is heard to its end, whatever becomes of the caller and the
    /// scene.
    static void PlayAt(Asset<AudioClip> clip, vec3 place, float volume = 1);

    /// Full volume up to the one distance, silence from the other on. A curve of volume over distance can
    /// take the place of the straight line between them; its keys may come in any order.
    void SetRolloff(float minDistance, float maxDistance, Curve custom = {});

    void Fields(FieldVisitor& field) override;

protected:
    void OnWake() override;
    void OnEnable() override;
    void OnDisable() override;
    void OnPause(bool paused) override;
    void OnQuit() override;

private:
    friend struct AudioSources;

    struct Playing {
        Asset<AudioClip> clip;
        double time = 0;
        float volume = 1;
        /// The mixer's, 0 while it does not play.
        std::uint64_t number = 0;
        std::uint64_t firstFrame = 0;

        void Begin(double from);
        void Advance(double seconds);
        bool IsOver() const;
    };
    void Advance(double seconds);
    void Hear();
    void Hear(const Playing& playing, bool loops, float gain, vec3 direction) const;
    bool CanPlay() const;
    float VolumeAt(float distance) const;

    Playing main;
    std::vector<Playing> oneShots;
    float minDistance = 1;
    float maxDistance = 500;
    Curve rolloff;
    bool endsItsObject = false;
};

}
