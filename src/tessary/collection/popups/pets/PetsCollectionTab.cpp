#include "tessary/collection/popups/pets/PetsCollectionTab.h"

#include "engine/drawing/Sprite.h"
#include "engine/ui/Image.h"

namespace Tessary::Collection {

namespace {
const engine::Registered<PetsCollectionTab> registered{"PetsCollectionTab"};
}

void PetsCollectionTab::Fields(engine::FieldVisitor& field) {
    AnimatableButton::Fields(field);
    field("type", type);
    field("tabImage", tabImage);
    field("iconImage", iconImage);
    field("activeTabSprite", activeTabSprite);
    field("activeIconSprite", activeIconSprite);
    field("inactiveTabSprite", inactiveTabSprite);
    field("inactiveIconSprite", inactiveIconSprite);
}

void PetsCollectionTab::OnWake() {
    AnimatableButton::OnWake();
    Listen(OnClick, &PetsCollectionTab::Toggle);
}

void PetsCollectionTab::Toggle() {
    const bool wasActive = isActive;
    if (wasActive) {
        OnTabDeactivated();
    } else {
        OnTabActivated(type);
    }
    SetActive(!wasActive);
}

void PetsCollectionTab::SetActive(bool active) {
    isActive = active;
    tabImage->SetSprite(active ? activeTabSprite : inactiveTabSprite);
    const Asset<engine::Sprite>& icon = active ? activeIconSprite : inactiveIconSprite;
    if (iconImage && icon) iconImage->SetSprite(icon);
}

}
