#include "tessary/avatar/AvatarController.h"

#include "engine/animation/SkeletonRenderer.h"
#include "tessary/avatar/skins/AvatarSkinsController.h"
#include "tessary/shared/animation/AnimationsManager.h"

namespace Tessary::Avatar {

namespace {
const engine::Registered<AvatarController> registered{"AvatarController"};
}

void AvatarController::Fields(engine::FieldVisitor& field) {
    Component::Fields(field);
    field("skeletonAnimation", skeletonAnimation);
    field("skinsController", skinsController);
    field("avatarType", avatarType);
    field("volume", volume);
}

void AvatarController::Init() {
    if (animController) return;
    skinsController->Init(avatarType, *skeletonAnimation);
    animController =
        Shared::AnimationsManager::Instance->GetAvatarAnimationsController(avatarType, *skeletonAnimation);
    animController->SetVolume(volume);
}

void AvatarController::SetAvatarType(Tessary::AvatarType newType) {
    avatarType = newType;
    if (animController) animController->SetAvatarType(newType);
}

}
