#include "tessary/shared/animation/AnimationsManager.h"

namespace Tessary::Shared {

namespace {

const engine::Registered<AnimationsManager> registered{"AnimationsManager"};

}

std::unique_ptr<AnimalAnimationsController> AnimationsManager::GetAnimalAnimationsController(
    AnimalSpeciesType species, engine::AnimatedSkeleton& skeleton) const {
    return std::make_unique<AnimalAnimationsController>(skeleton, species, animalAnimationsData);
}

std::unique_ptr<AvatarAnimationsController> AnimationsManager::GetAvatarAnimationsController(
    Tessary::AvatarType avatarType, engine::AnimatedSkeleton& skeleton) const {
    return std::make_unique<AvatarAnimationsController>(skeleton, avatarType, avatarAnimationsData);
}

void AnimationsManager::Fields(engine::FieldVisitor& field) {
    Component::Fields(field);
    field("animalAnimationsData", animalAnimationsData);
    field("avatarAnimationsData", avatarAnimationsData);
}

}
