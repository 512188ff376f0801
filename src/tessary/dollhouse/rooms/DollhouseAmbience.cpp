#include "tessary/dollhouse/rooms/DollhouseAmbience.h"

#include "engine/sound/AudioClip.h"
#include "tessary/shared/audio/AudioController.h"
#include "tessary/shared/audio/AudioObject.h"

namespace Tessary::Dollhouse {

namespace {
const engine::Registered<DollhouseAmbience> registered{"DollhouseAmbience"};
constexpr float FADE_TIME = 1;
}

void DollhouseAmbience::Fields(engine::FieldVisitor& field) {
    DollhouseIdleItemBase::Fields(field);
    field("sfx", sfx);
    field("sfxVolume", sfxVolume);
}

void DollhouseAmbience::Init(bool isLocked) {
    const bool isSilent = !playing;
    if (isLocked == isSilent) return;
    if (isLocked) {
        playing->StopAndReturnToPool(FADE_TIME);
        playing = nullptr;
    } else {
        playing = Shared::AudioController::PlaySoundOnObject(
            sfx, &Object(), {.spatial = true, .loop = true, .fadeInTime = FADE_TIME, .volume = sfxVolume});
    }
}

}
