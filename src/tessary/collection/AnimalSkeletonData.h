#pragma once
#include <string>

#include "engine/objects/authored/DataAsset.h"
#include "tessary/shared/world/AnimalSpeciesType.h"
#include "tessary/Tessary.h"

namespace engine {
class Material;
class SkeletonData;
}

namespace Tessary::Collection {

/// The body that all animals of a species share, and how big it stands in each place.
class AnimalSkeletonData : public engine::DataAsset {
public:
    AnimalSpeciesType Species() const { return species; }
    const Asset<engine::SkeletonData>& SkeletonDataAsset() const { return skeletonDataAsset; }
    /// On the hex board.
    float ScaleMultiplier() const { return scaleMultiplier; }
    float HubScaleMultiplier() const { return hubScaleMultiplier; }
    float DollhouseScaleMultiplier() const { return dollhouseScaleMultiplier; }
    float LevelMapScaleMultiplier() const { return levelMapScaleMultiplier; }
    const Asset<engine::Material>& SourceMaterial() const { return sourceMaterial; }

    // Names of bones.
    /// Effects follow it.
    const std::string& VfxHeadBone() const { return vfxHeadBoneToFollow; }
    const std::string& LeftPawBone() const { return leftPawBoneToTarget; }
    const std::string& HeadTopBone() const { return headTopBone; }

    void Fields(engine::FieldVisitor& field) override;

private:
    AnimalSpeciesType species = AnimalSpeciesType::Pompkins;
    Asset<engine::SkeletonData> skeletonDataAsset;
    float scaleMultiplier = 1;
    float hubScaleMultiplier = 1;
    float dollhouseScaleMultiplier = 1;
    float levelMapScaleMultiplier = 1;
    Asset<engine::Material> sourceMaterial;
    std::string vfxHeadBoneToFollow;
    std::string leftPawBoneToTarget;
    std::string headTopBone;
};

}
