#include "tessary/shared/animation/characters/EggAnimationsController.h"

#include "engine/animation/SkeletonRenderer.h"

namespace Tessary::Shared {

namespace {

const engine::Registered<EggAnimationsController> registered{"EggAnimationsController"};

}

void EggAnimationsController::Init(AnimalSpeciesType species, const Asset<engine::Sprite>& eggSprite) {
    if (!animController) animController.emplace(*skeletonAnimation);
    Reset();
    currentHatchingStep = 0;
    SetEggSkin(GetEggSkinName(species), eggSlotName, eggSprite);
    PlayIdleAnimation();
}

void EggAnimationsController::Reset() {
    SetEggCrack("");
}

bool EggAnimationsController::TryHatch() {
    if (IsHatchingComplete()) return false;
    const auto step = static_cast<std::size_t>(currentHatchingStep++);
    if (step < crackAttachments.size()) {
        SetEggCrack(crackAttachments[step]);
        PlayCrackAnimation({this, &EggAnimationsController::PlayIdleAnimation});
    }
    return true;
}

void EggAnimationsController::PlayIdleAnimation() {
    animController->PlayAnimation(idleAnim, 0, true);
}

void EggAnimationsController::PlayCrackAnimation(Action callback) {
    animController->PlayAnimation(crackAnim, 0, false, std::move(callback));
}

void EggAnimationsController::SetEggCrack(const std::string& attachmentName) {
    skeletonAnimation->Bones().SetAttachment(crackSlotName, attachmentName);
}

const std::string& EggAnimationsController::GetEggSkinName(AnimalSpeciesType species) const {
    using enum AnimalSpeciesType;
    return species == Pompkins || species == Hopsels ? roundEggSkinName : defaultEggSkinName;
}

std::shared_ptr<const engine::Skin> EggAnimationsController::SetEggSkin(const std::string& skinName,
                                                                        const std::string& attachmentName,
                                                                        const Asset<engine::Sprite>& sprite) {
    auto skin = MakeEggSkin(*skeletonAnimation->rig, skinName, attachmentName, sprite, sourceMaterial);
    if (skin) skeletonAnimation->SetSkin(skin);
    return skin;
}

std::shared_ptr<const engine::Skin> EggAnimationsController::MakeEggSkin(
    const engine::SkeletonData& rig, const std::string& skinName, const std::string& attachmentName,
    const Asset<engine::Sprite>& sprite, const Asset<engine::Material>& material) {
    const auto shape = rig.FindSkin(skinName);
    if (!shape) return nullptr;
    auto skin = std::make_shared<engine::Skin>(skinName + "_Mod");
    skin->Add(rig.defaultSkin);
    skin->Add(*shape);
    const engine::Skin::Entry* egg = skin->Find(attachmentName);
    if (!egg) return nullptr;

    // The sprite brings its own texture, so all eggs share the material.
    const engine::Attachment picture = egg->attachment.Showing(sprite, material);
    skin->Set(egg->slot, attachmentName, picture);
    return skin;
}

void EggAnimationsController::Fields(engine::FieldVisitor& field) {
    Component::Fields(field);
    field("skeletonAnimation", skeletonAnimation);
    field("sourceMaterial", sourceMaterial);
    field("idleAnim", idleAnim);
    field("crackAnim", crackAnim);
    field("defaultEggSkinName", defaultEggSkinName);
    field("roundEggSkinName", roundEggSkinName);
    field("eggSlotName", eggSlotName);
    field("crackSlotName", crackSlotName);
    field("crackAttachments", crackAttachments);
}

}
