#include "tessary/effects/VfxSet.h"

#include <algorithm>

#include "engine/objects/routines/Tween.h"
#include "tessary/effects/cells/SortingOrderHelper.h"
#include "tessary/effects/cells/TilemapHelper.h"
#include "tessary/effects/VfxBase.h"

namespace Tessary {

using engine::ivec3;

namespace {

const engine::Registered<VfxSet> registered{"VfxSet"};

/// At once without a positive time.
void CallAfter(engine::Owner owner, float seconds, Action action) {
    if (seconds > 0) {
        engine::Tween::Call(owner, seconds, std::move(action));
    } else {
        action();
    }
}

}

void VfxSet::Fields(engine::FieldVisitor& field) {
    Component::Fields(field);
    field("targetingVfx", targetingVfx);
    field("destroyVfx", destroyVfx);
}

void VfxSet::PlayTargetingVfx(const TileColors& colorTypes, std::vector<ivec3> targetCells,
                              CellCallback onCellTargeted, Action onAllCellsTargeted, float vfxDuration) {
    Begin();
    const std::size_t count = targetCells.size();
    const auto hit = [this, colorTypes, onCellTargeted, count](ivec3 cell) {
        PlayDestroyVfx(colorTypes, cell, {this, [onCellTargeted, cell] { onCellTargeted(cell); }},
                       {this, &VfxSet::OnDestroyVfxEnded, count});
    };
    TargetingMove move{
        colorTypes, std::move(targetCells), {this, hit}, std::move(onAllCellsTargeted), vfxDuration};
    if (targetingVfx) {
        targetingVfx->PlayVfx(std::move(move));
        if (count == 0) Run(Release());
        return;
    }
    CallAfter(this, vfxDuration, {this, [this, move, count] {
                                      move.TargetAllCells();
                                      move.onAllCellsTargeted();
                                      if (count == 0) Run(Release());
                                  }});
}

void VfxSet::PlayTargetingVfx(const TileColors& colorTypes, Action onAllCellsTargeted, float vfxDuration) {
    Begin();
    const Action finish{this, [this, onAllCellsTargeted] {
                            onAllCellsTargeted();
                            Run(Release());
                        }};
    if (targetingVfx) {
        targetingVfx->PlayVfx({colorTypes, {}, {}, finish, vfxDuration});
    } else {
        CallAfter(this, vfxDuration, finish);
    }
}

void VfxSet::Begin() {
    isVfxPlaying = true;
    Object().SetActive(true);
    endedVfxCount = 0;
}

void VfxSet::PlayDestroyVfx(const TileColors& colorTypes, ivec3 targetCell, Action onDestroy,
                            Action onDestroyVfxEnded) {
    if (!destroyVfx || !IsRunning()) {
        onDestroy();
        onDestroyVfxEnded();
        return;
    }
    VfxBase& vfx = GetDestroyVfx();
    vfx.Object().SetPosition(TilemapHelper::GetCellWorldPosition(targetCell));
    vfx.SetSortingOrder(SortingOrderHelper::GetOrder(targetCell.y - 1, CellSortingOrderType::Tile));
    vfx.SetTargetCell(targetCell);
    vfx.PlayVfx(colorTypes, std::move(onDestroyVfxEnded), std::move(onDestroy));
}

VfxBase& VfxSet::GetDestroyVfx() {
    const auto free = std::ranges::find_if(destroyVfxList, [](const auto& vfx) { return !vfx->IsPlaying(); });
    if (free != destroyVfxList.end()) return **free;
    return *destroyVfxList.emplace_back(engine::Instantiate(*destroyVfx, &Object(), engine::Pose()));
}

void VfxSet::OnDestroyVfxEnded(std::size_t targetCount) {
    if (isVfxPlaying && ++endedVfxCount == targetCount) Run(Release());
}

Routine VfxSet::Release() {
    if (targetingVfx) co_await engine::Until([this] { return !targetingVfx->IsVisible(); });
    isVfxPlaying = false;
    Object().SetActive(false);
}

/// Also with what it hangs on, in the middle of a play. Its parts would not come to an end any more.
void VfxSet::OnDisable() {
    if (!std::exchange(isVfxPlaying, false)) return;
    if (targetingVfx) targetingVfx->Stop();
    for (const auto& vfx : destroyVfxList)
        if (vfx) vfx->Stop();
}

void VfxSet::SetCenterCell(ivec3 cell) {
    if (targetingVfx) targetingVfx->SetCenterCell(cell);
}

void VfxSet::TrySetAnimalToFollow(engine::AnimatedSkeleton& skeletonAnimation,
                                  const std::string& boneToFollow) {
    if (targetingVfx) targetingVfx->TrySetAnimalToFollow(skeletonAnimation, boneToFollow);
}

void VfxSet::TrySetAnimalToFollow(AnimalSpeciesType animalSpecies, const TileColors& colorTypes,
                                  engine::AnimatedSkeleton& skeletonAnimation) {
    if (targetingVfx) targetingVfx->TrySetAnimalToFollow(animalSpecies, colorTypes, skeletonAnimation);
}

void VfxSet::TryCancelAnimalFollowing() {
    if (targetingVfx) targetingVfx->TryCancelAnimalFollowing();
}

}
