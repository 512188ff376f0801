#include "engine/animation/SkeletonRenderer.h"
#include "engine/drawing/Material.h"
#include "engine/drawing/Sprite.h"
#include "engine/log/Log.h"
#include "tessary/dollhouse/animals/DollhouseAnimal.h"

namespace Tessary::Dollhouse {

std::shared_ptr<engine::Skin> DollhouseAnimal::InitialSkinWith(const std::string& skinName) const {
    auto skin = initialSkin ? std::make_shared<engine::Skin>(*initialSkin) : std::make_shared<engine::Skin>();
    skin->name = skinName + "_Mod";
    if (const auto added = skeletonAnimation->rig->FindSkin(skinName)) {
        skin->Add(*added);
    } else {
        engine::Log::Error(animalKey + " has no skin \"" + skinName + "\"");
    }
    return skin;
}

void DollhouseAnimal::AddSkin(const std::string& skinName) {
    skeletonAnimation->SetSkin(InitialSkinWith(skinName));
    skeletonAnimation->SetSlotsToSetupPose();
}

void DollhouseAnimal::SetAttachments(const std::string& skinName,
                                     const std::vector<std::string>& attachmentNames,
                                     const Asset<engine::Sprite>& sprite) {
    const auto skin = InitialSkinWith(skinName);
    for (const std::string& name : attachmentNames) {
        if (const engine::Skin::Entry* entry = skin->Find(name)) {
            const engine::Attachment picture = entry->attachment.Showing(sprite);
            skin->Set(entry->slot, name, picture);
        } else {
            engine::Log::Error("The skin \"" + skinName + "\" has no attachment \"" + name + "\"");
        }
    }
    skeletonAnimation->SetSkin(skin);
}

void DollhouseAnimal::ResetSkin() {
    skeletonAnimation->SetSkin(initialSkin);
    skeletonAnimation->SetSlotsToSetupPose();
}

}
