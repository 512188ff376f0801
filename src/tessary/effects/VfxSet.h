#pragma once
#include "tessary/effects/TargetingVfxBase.h"

namespace Tessary {

class VfxBase;

/// An effect that reaches cells, and what then plays on each of them. It can be played again once it no
/// longer plays; until then its pool hands out another one.
class VfxSet : public Component {
public:
    /// `onCellTargeted` comes when a cell is hit. Without an effect that travels, that is after
    /// `vfxDuration`.
    void PlayTargetingVfx(const TileColors& colorTypes, std::vector<engine::ivec3> targetCells,
                          CellCallback onCellTargeted, Action onAllCellsTargeted, float vfxDuration);
    void PlayTargetingVfx(const TileColors& colorTypes, engine::ivec3 targetCell, CellCallback onCellTargeted,
                          Action onAllCellsTargeted, float vfxDuration) {
        PlayTargetingVfx(colorTypes, std::vector{targetCell}, std::move(onCellTargeted),
                         std::move(onAllCellsTargeted), vfxDuration);
    }
    void PlayTargetingVfx(engine::ivec3 targetCell, CellCallback onCellTargeted, Action onAllCellsTargeted,
                          float vfxDuration) {
        PlayTargetingVfx({}, targetCell, std::move(onCellTargeted), std::move(onAllCellsTargeted),
                         vfxDuration);
    }
    /// Only to be looked at.
    void PlayTargetingVfx(const TileColors& colorTypes, Action onAllCellsTargeted, float vfxDuration);
    void PlayDestroyVfx(const TileColors& colorTypes, engine::ivec3 targetCell, Action onDestroy,
                        Action onDestroyVfxEnded);
    bool IsVfxPlaying() const { return isVfxPlaying; }

    void SetCenterCell(engine::ivec3 cell);
    void TrySetAnimalToFollow(engine::AnimatedSkeleton& skeletonAnimation, const std::string& boneToFollow);
    void TrySetAnimalToFollow(AnimalSpeciesType animalSpecies, const TileColors& colorTypes,
                              engine::AnimatedSkeleton& skeletonAnimation);
    void TryCancelAnimalFollowing();

    void Fields(engine::FieldVisitor& field) override;

protected:
    void OnDisable() override;

private:
    void Begin();
    void OnDestroyVfxEnded(std::size_t targetCount);
    Routine Release();
    VfxBase& GetDestroyVfx();

    Ref<TargetingVfxBase> targetingVfx;
    Ref<VfxBase> destroyVfx;
    /// Made so far; those that play no more are used again.
    std::vector<Ref<VfxBase>> destroyVfxList;
    std::size_t endedVfxCount = 0;
    bool isVfxPlaying = false;
};

}
