#include "tessary/collection/view/kaps/PreviewKap.h"

#include "engine/drawing/Sprite.h"
#include "engine/ui/Image.h"

namespace Tessary::Collection {

namespace {
const engine::Registered<PreviewKap> registered{"PreviewKap"};
}

void PreviewKap::Fields(engine::FieldVisitor& field) {
    CollectionKap::Fields(field);
    field("greenButton", greenButton);
    field("icon", icon);
    field("houseIcon", houseIcon);
}

void PreviewKap::Init(Asset<AnimalData> animal, Selected onSelected) {
    CollectionKap::Init(std::move(animal), std::move(onSelected));
    Object().name = "PreviewKap_" + Animal()->FullKey();
    UpdateGreenButtonIcon();
}

void PreviewKap::UpdateProgress() {
    CollectionKap::UpdateProgress();
    UpdateGreenButtonIcon();
}

void PreviewKap::UpdateGreenButtonIcon() {
    if (IsUnlocked()) icon->SetSprite(houseIcon);
}

void PreviewKap::EnableGreenButton(bool enable) {
    greenButton->SetActive(enable);
}

}
