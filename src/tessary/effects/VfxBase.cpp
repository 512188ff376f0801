#include "tessary/effects/VfxBase.h"

#include "engine/drawing/SortingGroup.h"
#include "engine/sound/AudioClip.h"
#include "engine/time/Random.h"
#include "tessary/shared/audio/AudioController.h"

namespace Tessary {

void VfxBase::Fields(engine::FieldVisitor& field) {
    Component::Fields(field);
    field("sfx", sfx);
    field("sfxList", sfxList);
    field("sfxVolume", sfxVolume);
    field("isSpatialSfx", isSpatialSfx);
    field("sortingGroup", sortingGroup);
}

void VfxBase::OnWake() {
    if (!isPlaying) Object().SetActive(false);
}

void VfxBase::PlayVfx(const TileColors& colorTypes, Action onVfxEnded, Action onVfx) {
    isPlaying = true;
    Object().SetActive(true);
    PlayEffect(colorTypes,
               {this,
                [this, onVfxEnded] {
                    Stop();
                    onVfxEnded();
                }},
               std::move(onVfx));
    TryPlaySfx();
}

void VfxBase::Stop() {
    isPlaying = false;
    Object().SetActive(false);
}

void VfxBase::SetSortingOrder(int order) {
    if (sortingGroup) sortingGroup->order = order;
}

void VfxBase::TryPlaySfx() {
    using Shared::AudioController;
    const auto& clip = sfx || sfxList.empty() ? sfx : engine::Random::Pick(sfxList);
    if (!clip) return;
    if (isSpatialSfx) {
        AudioController::PlaySoundAt(clip, Object(), sfxVolume);
    } else {
        AudioController::PlayOnce(clip, sfxVolume);
    }
}

}
