#include "tessary/collection/popups/pets/PetsCollectionEntry.h"

#include "engine/ui/Image.h"
#include "tessary/collection/kaps/KapVisualsBase.h"

using engine::Tween;

namespace Tessary::Collection {

namespace {
const engine::Registered<PetsCollectionEntry> registered{"PetsCollectionEntry"};
}

void PetsCollectionEntry::Fields(engine::FieldVisitor& field) {
    AnimatableButton::Fields(field);
    field("animalDataItem", animalDataItem);
    field("kapVisuals", kapVisuals);
    progress.Fields(field);
    field("lockedColorFilter", lockedColorFilter);
    field("highlightObject", highlightObject);
    field("newEntryNotificationRenderer", newEntryNotificationRenderer);
}

void PetsCollectionEntry::OnWake() {
    AnimatableButton::OnWake();
    defaultScale = Object().LocalScale();
    Listen(OnClick, [this] { OnKapSelected(*this); });
}

void PetsCollectionEntry::Initialize(const std::string& animalKey) {
    animalDataItem = {};
    animalDataItem.Name = animalKey;
    progress.Show(*Animal());
    lockedColorFilter->SetActive(!CanBeTapped());
    kapVisuals->SetVisuals(*Animal(), IsUnlocked() ? KapType::Adult : KapType::Egg, true);
    SetInteractable(CanBeTapped());
}

void PetsCollectionEntry::Select(bool select) {
    highlightObject->SetActive(select);
    SetInteractable(!select && CanBeTapped());
}

void PetsCollectionEntry::ShowNewEntryNotification(bool show) {
    newEntryNotificationRenderer->Object().SetActive(show);
}

bool PetsCollectionEntry::IsNewEntryNotificationShown() const {
    return newEntryNotificationRenderer->Object().IsActive();
}

void PetsCollectionEntry::ScaleFromZeroToDefault() {
    SetInteractable(false);
    Object().SetLocalScale(0);
    scalingUp = Tween::Scale(
        Object(), defaultScale, SCALE_DURATION_SECONDS,
        {.easing = engine::Ease::OutBack, .onEnd = {this, [this] { SetInteractable(CanBeTapped()); }}});
}

}
