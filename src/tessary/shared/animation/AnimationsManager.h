#pragma once
#include <memory>

#include "tessary/shared/animation/characters/AnimalAnimationsController.h"
#include "tessary/shared/animation/characters/AvatarAnimationsController.h"
#include "tessary/shared/objects/Singleton.h"

namespace Tessary::Shared {

/// Knows what animals and avatars can do, and gives each skeleton a controller for it. The caller owns the
/// controller.
class AnimationsManager : public Singleton<AnimationsManager> {
public:
    /// Shares of a clip, for the animators of things.
    static constexpr float DEFAULT_ANIMATOR_BLEND_TIME = 0.2f;

    std::unique_ptr<AnimalAnimationsController> GetAnimalAnimationsController(
        AnimalSpeciesType species, engine::AnimatedSkeleton& skeleton) const;
    std::unique_ptr<AvatarAnimationsController> GetAvatarAnimationsController(
        Tessary::AvatarType avatarType, engine::AnimatedSkeleton& skeleton) const;

    void Fields(engine::FieldVisitor& field) override;

private:
    Asset<AnimalAnimationsData> animalAnimationsData;
    Asset<AvatarAnimationsData> avatarAnimationsData;
};

}
