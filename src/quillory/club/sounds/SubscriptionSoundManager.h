#pragma once
#include "engine/objects/authored/DataAsset.h"
#include "quillory/Quillory.h"

namespace engine {
class AudioClip;
}

namespace Quillory::Subscription {

enum class SubscriptionSound { ButtonClick = 0, Cheer = 1, Wrong = 2 };

/// One sound of the club.
class SoundSO : public engine::DataAsset {
public:
    SubscriptionSound Sound() const { return sound; }
    const Asset<engine::AudioClip>& AudioClip() const { return audioClip; }
    float Volume() const { return volume; }
    void Play() const;

    void Fields(engine::FieldVisitor& field) override;

private:
    SubscriptionSound sound = SubscriptionSound::ButtonClick;
    Asset<engine::AudioClip> audioClip;
    float volume = 0.5f;
};

class SubscriptionSoundsList : public engine::DataAsset {
public:
    /// The first of its kind, nothing if there is none.
    const SoundSO* GetSound(SubscriptionSound kind) const;

    void Fields(engine::FieldVisitor& field) override;

private:
    std::vector<Asset<SoundSO>> sounds;
};

/// Plays the panel's own short sounds while the player wants sounds.
class SubscriptionSoundManager {
public:
    static void PlaySound(SubscriptionSound kind);
    /// Nothing for no sound.
    static void PlaySound(const SoundSO* sound);

    /// Where sounds come from: the main camera, or what was set.
    static engine::SceneObject* CameraLocation();
    static void SetCameraLocation(engine::SceneObject* transform);

private:
    static Ref<engine::SceneObject> cameraTransform;
};

}
