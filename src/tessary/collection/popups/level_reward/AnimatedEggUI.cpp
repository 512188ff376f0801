#include "tessary/collection/popups/level_reward/AnimatedEggUI.h"

#include "engine/animation/SkeletonGraphic.h"
#include "tessary/shared/animation/characters/EggAnimationsController.h"

namespace Tessary::Collection {

namespace {
const engine::Registered<AnimatedEggUI> registered{"AnimatedEggUI"};
}

void AnimatedEggUI::Fields(engine::FieldVisitor& field) {
    Component::Fields(field);
    field("skeletonGraphic", skeletonGraphic);
    field("skinName", skinName);
    field("crackSlot", crackSlot);
    field("eggAttachment", eggAttachment);
    field("crackAttachments", crackAttachments);
    field("idleAnim", idleAnim);
    field("crackAnim", crackAnim);
}

void AnimatedEggUI::Show(const Asset<engine::Sprite>& egg) {
    Object().SetActive(true);
    if (const auto skin = Shared::EggAnimationsController::MakeEggSkin(*skeletonGraphic->rig, skinName,
                                                                       eggAttachment, egg, nullptr))
        skeletonGraphic->SetSkin(skin);
    skeletonGraphic->Bones().SetAttachment(crackSlot, "");
    skeletonGraphic->Animations().Play(idleAnim, 0, true);
}

void AnimatedEggUI::Hide() {
    Object().SetActive(false);
}

void AnimatedEggUI::Crack(int step) {
    if (step < static_cast<int>(crackAttachments.size()))
        skeletonGraphic->Bones().SetAttachment(crackSlot, crackAttachments[step]);
    skeletonGraphic->Animations().Play(crackAnim);
    skeletonGraphic->Animations().Queue(idleAnim, 0, true);
}

}
