#pragma once
#include <optional>

#include "engine/maths/Maths.h"
#include "tessary/shared/world/AnimalSpeciesType.h"
#include "tessary/shared/world/TileColorType.h"
#include "tessary/Tessary.h"

namespace engine {
class AnimatedSkeleton;
class AudioClip;
class SortingGroup;
}

namespace Tessary {

class VfxAnimalFollowerBase;

using CellCallback = engine::Callback<engine::ivec3>;

/// What a move has to reach, and who is to be told.
struct TargetingMove {
    TileColors colorTypes;
    std::vector<engine::ivec3> targetCells;
    /// The board deals the cell's hit then.
    CellCallback onCellTargeted;
    Action onAllCellsTargeted;
    /// Seconds that the mover takes, 0 if that is up to the effect.
    float duration = 0;
    /// Nothing is to be seen any more.
    Action onEffectEnded = {};

    void TargetAllCells() const {
        for (const engine::ivec3 cell : targetCells) onCellTargeted(cell);
    }
    void End() const {
        onAllCellsTargeted();
        onEffectEnded();
    }
};

/// Carries a move from where it begins to the cells that it hits. Between its moves the object is switched
/// off.
class TargetingVfxBase : public Component {
public:
    void PlayVfx(TargetingMove move);
    /// Cells that it has not reached yet are not told of.
    void Stop();
    virtual bool IsVisible() const { return isPlaying; }

    /// Where the move begins.
    void SetCenterCell(engine::ivec3 cell);
    std::optional<engine::ivec3> TryGetCenterCell() const { return centerCell; }
    void SetSortingOrder(int order);

    // An effect without a follower stays where it is.
    void TrySetAnimalToFollow(engine::AnimatedSkeleton& skeletonAnimation, const std::string& boneToFollow);
    void TrySetAnimalToFollow(AnimalSpeciesType animalSpecies, const TileColors& colorTypes,
                              engine::AnimatedSkeleton& skeletonAnimation);
    void TryCancelAnimalFollowing();

    void Fields(engine::FieldVisitor& field) override;

protected:
    void OnWake() override;
    /// Tells of each cell once, then of all, then of its own end.
    virtual void PlayEffect(TargetingMove move) = 0;
    /// Nothing for none.
    static void PlaySfx(const Asset<engine::AudioClip>& sfx);

private:
    Ref<VfxAnimalFollowerBase> animalFollowerBase;
    Ref<engine::SortingGroup> sortingGroup;
    bool isPlaying = false;
    std::optional<engine::ivec3> centerCell;
};

}
