#include "tessary/dollhouse/overlay/PetsCollectionButton.h"

#include "engine/ui/Image.h"

namespace Tessary::Dollhouse {

namespace {
const engine::Registered<PetsCollectionButton> registered{"PetsCollectionButton"};
}

void PetsCollectionButton::Fields(engine::FieldVisitor& field) {
    AnimatableButton::Fields(field);
    field("newAnimalNotificationRenderer", newAnimalNotificationRenderer);
}

void PetsCollectionButton::ShowNewAnimalNotification(bool show) {
    newAnimalNotificationRenderer->Object().SetActive(show);
}

}
