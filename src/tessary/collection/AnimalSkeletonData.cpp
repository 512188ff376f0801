#include "tessary/collection/AnimalSkeletonData.h"

#include "engine/animation/SkeletonData.h"
#include "engine/drawing/Material.h"

namespace Tessary::Collection {

namespace {
const engine::RegisteredData<AnimalSkeletonData> registered{"AnimalSkeletonData"};
}

void AnimalSkeletonData::Fields(engine::FieldVisitor& field) {
    field("species", species);
    field("skeletonDataAsset", skeletonDataAsset);
    field("scaleMultiplier", scaleMultiplier);
    field("hubScaleMultiplier", hubScaleMultiplier);
    field("dollhouseScaleMultiplier", dollhouseScaleMultiplier);
    field("levelMapScaleMultiplier", levelMapScaleMultiplier);
    field("sourceMaterial", sourceMaterial);
    field("vfxHeadBoneToFollow", vfxHeadBoneToFollow);
    field("leftPawBoneToTarget", leftPawBoneToTarget);
    field("headTopBone", headTopBone);
}

}
