#pragma once
#include "engine/maths/Maths.h"
#include "tessary/shared/world/TileColorType.h"
#include "tessary/Tessary.h"

namespace engine {
class AudioClip;
class SortingGroup;
}

namespace Tessary {

/// An effect that plays once, on demand. Between its plays the object is switched off.
class VfxBase : public Component {
public:
    /// `onVfx` is the moment at which it hits.
    void PlayVfx(const TileColors& colorTypes, Action onVfxEnded = {}, Action onVfx = {});
    void PlayVfx(Action onVfxEnded = {}, Action onVfx = {}) {
        PlayVfx({}, std::move(onVfxEnded), std::move(onVfx));
    }
    bool IsPlaying() const { return isPlaying; }
    /// Without calling back.
    void Stop();
    void SetSortingOrder(int order);

    /// The cell on which a set last played it.
    engine::ivec3 TargetCell() const { return targetCell; }
    void SetTargetCell(engine::ivec3 cell) { targetCell = cell; }

    void Fields(engine::FieldVisitor& field) override;

protected:
    void OnWake() override;
    virtual void PlayEffect(const TileColors& colorTypes, Action onVfxEnded, Action onVfx) = 0;

    bool isPlaying = false;

private:
    void TryPlaySfx();

    /// Goes before the list, of which one is heard.
    Asset<engine::AudioClip> sfx;
    std::vector<Asset<engine::AudioClip>> sfxList;
    float sfxVolume = 1;
    bool isSpatialSfx = false;
    Ref<engine::SortingGroup> sortingGroup;
    engine::ivec3 targetCell{0};
};

}
