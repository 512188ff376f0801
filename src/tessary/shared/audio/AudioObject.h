#pragma once
#include "engine/maths/Curve.h"
#include "engine/objects/routines/Tween.h"
#include "tessary/Tessary.h"

namespace engine {
class AudioClip;
class AudioSource;
}

namespace Tessary::Shared {

struct SoundOptions;

/// One sound of the pool. Whoever holds it can fade it, stop it and give it back.
class AudioObject : public Component {
public:
    void PlaySound(const Asset<engine::AudioClip>& clip, const SoundOptions& options);
    void Stop(float fadeOutTime);
    void StopAndReturnToPool(float fadeOutTime);

    void SetVolume(float volume);
    void SetSoundEnabled(bool enabled);
    void SetSpatialSettings(float min, float max, const engine::Curve& rolloff);
    void SetTime(float seconds);
    float GetTime() const;
    bool IsPlaying() const;
    Asset<engine::AudioClip> AudioClip() const;
    /// False when it was destroyed together with what it stood on.
    bool AudioSourceExists() const { return static_cast<bool>(audioSource); }

protected:
    void OnWake() override;

private:
    friend class AudioController;

    void FadeTo(float volume, float time, Action onEnd);
    void EndClip();

    Ref<engine::AudioSource> audioSource;
    engine::TweenSlot fadeTweenId;
    /// Counts how often it was put to use, so that a wait for an earlier clip does not take it away.
    int uses = 0;
};

}
