#pragma once
#include "tessary/shared/world/AnimalSpeciesType.h"
#include "tessary/shared/world/TileColorType.h"
#include "tessary/Tessary.h"

namespace engine {
class AnimatedSkeleton;
class BoneFollower;
}

namespace Tessary {

/// Keeps an effect on an animal while that moves.
class VfxAnimalFollowerBase : public Component {
public:
    void SetAnimalToFollow(engine::AnimatedSkeleton& skeletonAnimation, const std::string& boneToFollow);
    virtual void SetAnimalToFollow(AnimalSpeciesType animalSpecies, const TileColors& colorTypes,
                                   engine::AnimatedSkeleton& skeletonAnimation) = 0;
    void CancelAnimalFollowing();

    void Fields(engine::FieldVisitor& field) override;

private:
    Ref<engine::BoneFollower> boneFollower;
};

/// Where an effect lies from the head of some animals.
struct AnimalSpeciesBoneOffset {
    bool anySpecies = false;
    AnimalSpeciesType species = AnimalSpeciesType::Pompkins;
    vec3 boneOffset{0};
    /// 0 for any number.
    int colorTypesCount = 0;

    void Fields(engine::FieldVisitor& field);
};

/// Follows the head, whatever the species calls it and however tall it is.
class VfxAnimalHeadBoneFollower : public VfxAnimalFollowerBase {
public:
    using VfxAnimalFollowerBase::SetAnimalToFollow;
    void SetAnimalToFollow(AnimalSpeciesType animalSpecies, const TileColors& colorTypes,
                           engine::AnimatedSkeleton& skeletonAnimation) override;

    void Fields(engine::FieldVisitor& field) override;

private:
    Ref<SceneObject> vfxTarget;
    vec3 defaultBoneOffset{0};
    /// The first that fits counts.
    std::vector<AnimalSpeciesBoneOffset> boneOffsets;
};

}
