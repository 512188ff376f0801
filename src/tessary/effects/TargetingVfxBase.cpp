#include "tessary/effects/TargetingVfxBase.h"

#include "engine/animation/AnimatedSkeleton.h"
#include "engine/drawing/SortingGroup.h"
#include "engine/sound/AudioClip.h"
#include "tessary/effects/cells/SortingOrderHelper.h"
#include "tessary/effects/VfxAnimalFollower.h"
#include "tessary/shared/audio/AudioController.h"

namespace Tessary {

void TargetingVfxBase::Fields(engine::FieldVisitor& field) {
    Component::Fields(field);
    field("animalFollowerBase", animalFollowerBase);
    field("sortingGroup", sortingGroup);
}

void TargetingVfxBase::OnWake() {
    if (!isPlaying) Object().SetActive(false);
}

void TargetingVfxBase::PlayVfx(TargetingMove move) {
    isPlaying = true;
    Object().SetActive(true);
    move.onEffectEnded = {this, &TargetingVfxBase::Stop};
    PlayEffect(std::move(move));
}

void TargetingVfxBase::Stop() {
    isPlaying = false;
    Object().SetActive(false);
}

void TargetingVfxBase::PlaySfx(const Asset<engine::AudioClip>& sfx) {
    Shared::AudioController::PlayOnce(sfx);
}

void TargetingVfxBase::SetCenterCell(engine::ivec3 cell) {
    centerCell = cell;
    SetSortingOrder(SortingOrderHelper::GetOrder(cell, CellSortingOrderType::Vfx));
}

void TargetingVfxBase::SetSortingOrder(int order) {
    if (sortingGroup) sortingGroup->order = order;
}

void TargetingVfxBase::TrySetAnimalToFollow(engine::AnimatedSkeleton& skeletonAnimation,
                                            const std::string& boneToFollow) {
    if (animalFollowerBase) animalFollowerBase->SetAnimalToFollow(skeletonAnimation, boneToFollow);
}

void TargetingVfxBase::TrySetAnimalToFollow(AnimalSpeciesType animalSpecies, const TileColors& colorTypes,
                                            engine::AnimatedSkeleton& skeletonAnimation) {
    if (animalFollowerBase)
        animalFollowerBase->SetAnimalToFollow(animalSpecies, colorTypes, skeletonAnimation);
}

void TargetingVfxBase::TryCancelAnimalFollowing() {
    if (animalFollowerBase) animalFollowerBase->CancelAnimalFollowing();
}

}
