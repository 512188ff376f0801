#include "tessary/dollhouse/items/animation/ItemAnimationsBase.h"

#include "engine/sound/AudioClip.h"
#include "engine/time/Random.h"
#include "tessary/shared/audio/AudioController.h"
#include "tessary/shared/audio/AudioObject.h"

namespace Tessary::Dollhouse {

void ItemAnimationsBase::Fields(engine::FieldVisitor& field) {
    Component::Fields(field);
    field("sfxVolume", sfxVolume);
}

// --- sounds ------------------------------------------------------------------------------------------

void ItemAnimationsBase::PlaySfx(const Sfx& sfx) const {
    Shared::AudioController::PlaySoundAt(sfx, Object(), sfxVolume);
}

void ItemAnimationsBase::PlayRandomSfx(const SfxList& sfxList) const {
    if (!sfxList.empty()) PlaySfx(engine::Random::Pick(sfxList));
}

void ItemAnimationsBase::Keep(KeptSound& sound, const Sfx& sfx, bool loop, float fadeInTime) const {
    Silence(sound);
    if (!sfx) return;
    sound = Shared::AudioController::PlaySoundOnObject(sfx, &Object(),
                                                       {.spatial = true,
                                                        .loop = loop,
                                                        .fadeInTime = fadeInTime,
                                                        .volume = sfxVolume,
                                                        .returnToPoolAfter = false});
}

void ItemAnimationsBase::Silence(KeptSound& sound, float fadeOutTime) {
    if (sound) sound->StopAndReturnToPool(fadeOutTime);
    sound = nullptr;
}

}
