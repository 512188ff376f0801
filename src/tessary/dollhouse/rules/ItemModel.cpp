#include "tessary/dollhouse/rules/ItemModel.h"

#include "tessary/dollhouse/rules/AnimalModel.h"

namespace Tessary::Dollhouse {

bool ItemModel::CanReserve(const AnimalModel*) const {
    return !hoveringAnimal && !reservedAnimal && !interactingAnimal;
}

bool ItemModel::CanInteract(const AnimalModel& animal) const {
    return reservedAnimal == &animal && !interactingAnimal;
}

bool ItemModel::IsFor(const AnimalModel& animal) const {
    return hoveringAnimal == &animal || reservedAnimal == &animal || interactingAnimal == &animal;
}

bool ItemModel::TryHoverOver(AnimalModel& animal) {
    if (hoveringAnimal || interactingAnimal) return false;
    hoveringAnimal = animal;
    OnHoverChanged(true);
    return true;
}

void ItemModel::CancelHoverOver() {
    if (!hoveringAnimal) return;
    hoveringAnimal = nullptr;
    OnHoverChanged(false);
}

void ItemModel::Reserve(AnimalModel& animal) {
    reservedAnimal = animal;
}

void ItemModel::SetAsInteracting(AnimalModel& animal) {
    CancelHoverOver();
    reservedAnimal = nullptr;
    interactingAnimal = animal;
}

void ItemModel::EndInteraction(const Action& callback) {
    interactingAnimal = nullptr;
    callback();
}

void ItemModel::Release(AnimalModel& animal) {
    if (hoveringAnimal == &animal) CancelHoverOver();
    if (reservedAnimal == &animal) reservedAnimal = nullptr;
    if (interactingAnimal == &animal) interactingAnimal = nullptr;
}

}
