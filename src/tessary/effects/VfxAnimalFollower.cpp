#include "tessary/effects/VfxAnimalFollower.h"

#include <algorithm>

#include "engine/animation/BoneFollower.h"
#include "tessary/collection/AnimalManager.h"
#include "tessary/collection/AnimalSkeletonData.h"

namespace Tessary {

namespace {
const engine::Registered<VfxAnimalHeadBoneFollower> registered{"VfxAnimalHeadBoneFollower"};
}

void VfxAnimalFollowerBase::Fields(engine::FieldVisitor& field) {
    Component::Fields(field);
    field("boneFollower", boneFollower);
}

void VfxAnimalFollowerBase::SetAnimalToFollow(engine::AnimatedSkeleton& skeletonAnimation,
                                              const std::string& boneToFollow) {
    boneFollower->Follow(&skeletonAnimation, boneToFollow);
}

void VfxAnimalFollowerBase::CancelAnimalFollowing() {
    boneFollower->StopFollowing();
}

void AnimalSpeciesBoneOffset::Fields(engine::FieldVisitor& field) {
    field("anySpecies", anySpecies);
    field("species", species);
    field("boneOffset", boneOffset);
    field("colorTypesCount", colorTypesCount);
}

void VfxAnimalHeadBoneFollower::Fields(engine::FieldVisitor& field) {
    VfxAnimalFollowerBase::Fields(field);
    field("vfxTarget", vfxTarget);
    field("defaultBoneOffset", defaultBoneOffset);
    field("boneOffsets", boneOffsets);
}

void VfxAnimalHeadBoneFollower::SetAnimalToFollow(AnimalSpeciesType animalSpecies,
                                                  const TileColors& colorTypes,
                                                  engine::AnimatedSkeleton& skeletonAnimation) {
    const auto skeletonData = Collection::AnimalManager::Instance->GetSpeciesSkeletonData(animalSpecies);
    SetAnimalToFollow(skeletonAnimation, skeletonData->VfxHeadBone());

    const int colorCount = static_cast<int>(colorTypes.size());
    const auto offset = std::ranges::find_if(boneOffsets, [&](const AnimalSpeciesBoneOffset& candidate) {
        return (candidate.colorTypesCount == 0 || candidate.colorTypesCount == colorCount) &&
               (candidate.anySpecies || candidate.species == animalSpecies);
    });
    vfxTarget->SetLocalPosition(offset == boneOffsets.end() ? defaultBoneOffset : offset->boneOffset);
}

}
