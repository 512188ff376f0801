#include "quillory/club/sounds/SubscriptionSoundManager.h"

#include "engine/drawing/Camera.h"
#include "engine/sound/AudioClip.h"
#include "engine/sound/AudioListener.h"
#include "engine/sound/AudioSource.h"
#include "quillory/base/indicators/IndicatorManager.h"

namespace Quillory::Subscription {

namespace {

const engine::RegisteredData<SoundSO> registeredSound{"SoundSO"};
const engine::RegisteredData<SubscriptionSoundsList> registeredList{"SubscriptionSoundsList"};

constexpr const char* SOUND_LIST_RESOURCE_PATH = "club/SubscriptionSoundsList";

const SubscriptionSoundsList& SoundList() {
    static const auto soundList = Asset<SubscriptionSoundsList>::Load(SOUND_LIST_RESOURCE_PATH);
    return *soundList;
}

}

Ref<engine::SceneObject> SubscriptionSoundManager::cameraTransform;

void SoundSO::Fields(engine::FieldVisitor& field) {
    field("sound", sound);
    field("audioClip", audioClip);
    field("volume", volume);
}

void SoundSO::Play() const {
    SubscriptionSoundManager::PlaySound(this);
}

void SubscriptionSoundsList::Fields(engine::FieldVisitor& field) {
    field("sounds", sounds);
}

const SoundSO* SubscriptionSoundsList::GetSound(SubscriptionSound kind) const {
    for (const auto& sound : sounds)
        if (sound && sound->Sound() == kind) return sound.Get();
    return nullptr;
}

void SubscriptionSoundManager::PlaySound(SubscriptionSound kind) {
    PlaySound(SoundList().GetSound(kind));
}

void SubscriptionSoundManager::PlaySound(const SoundSO* sound) {
    if (!sound || engine::AudioListener::IsPaused()) return;
    if (!IndicatorManager::GetController(IndicatorType::Sounds).Value()) return;
    const engine::SceneObject* place = CameraLocation();
    engine::AudioSource::PlayAt(sound->AudioClip(), place ? place->Position() : engine::vec3(0),
                                sound->Volume());
}

engine::SceneObject* SubscriptionSoundManager::CameraLocation() {
    if (cameraTransform) return cameraTransform.Get();
    const engine::Camera* camera = engine::Camera::Main();
    return camera ? &camera->Object() : nullptr;
}

void SubscriptionSoundManager::SetCameraLocation(engine::SceneObject* transform) {
    cameraTransform = transform;
}

}
