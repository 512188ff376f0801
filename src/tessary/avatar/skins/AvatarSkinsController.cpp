#include "tessary/avatar/skins/AvatarSkinsController.h"

#include "engine/animation/AnimatedSkeleton.h"
#include "engine/text/Placeholders.h"
#include "tessary/avatar/skins/AvatarSkinsData.h"

namespace Tessary::Avatar::Skins {

namespace {
const engine::Registered<AvatarSkinsController> registered{"AvatarSkinsController"};
}

void AvatarSkinsController::Fields(engine::FieldVisitor& field) {
    Component::Fields(field);
    field("skinsData", skinsData);
}

void AvatarSkinsController::Init(AvatarType avatarType, engine::AnimatedSkeleton& skeleton) const {
    const AvatarSkins* worn = skinsData->GetAvatarSkins(avatarType);
    if (!worn) return;
    auto skin =
        std::make_shared<engine::Skin>(engine::FillIn("{0} Skin", {std::string(engine::NameOf(avatarType))}));
    for (const std::string& name : worn->Skins())
        if (const auto part = skeleton.rig->FindSkin(name)) skin->Add(*part);
    skeleton.SetSkin(std::move(skin));
    skeleton.SetSlotsToSetupPose();
}

}
