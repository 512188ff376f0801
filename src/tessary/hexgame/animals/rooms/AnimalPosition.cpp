#include "tessary/hexgame/animals/rooms/AnimalPosition.h"

#include "tessary/hexgame/animals/Animal.h"
#include "tessary/hexgame/animals/rooms/Background.h"

namespace Tessary::HexGame {

void AnimalPosition::Fields(engine::FieldVisitor& field) {
    field("position", position);
    field("sortingOrder", sortingOrder);
    field("relativeObject", relativeObject);
}

void AnimalPosition::Init(Background& newBackground) {
    background = newBackground;
    if (!relativeObject) return;
    offsetFromRelativeObject = position - vec2(relativeObject->Position());
    relativeObjectScale = relativeObject->LocalScale().x;
}

vec3 AnimalPosition::GetWorldPos() const {
    if (!relativeObject) return background->GetPositionOnMap(position.x, position.y);
    const vec2 point = vec2(relativeObject->Position()) + offsetFromRelativeObject;
    const float growth = relativeObject->LocalScale().x / relativeObjectScale;
    return background->GetPositionOnMap(growth * point.x, point.y);
}

vec3 AnimalPosition::GetWorldPos(Background& newBackground) {
    background = newBackground;
    return GetWorldPos();
}

bool AnimalPosition::IsBeingOccupied() const {
    return animal && animal->IsJumping();
}

void AnimalPosition::Occupy(Animal& newAnimal) {
    animal = newAnimal;
}

Animal* AnimalPosition::RemoveAnimal() {
    Animal* const removed = std::exchange(animal, nullptr).Get();
    if (removed) removed->ClearPosition();
    return removed;
}

const Collection::AnimalData* AnimalPosition::TryGetOccupyingAnimalData() const {
    return animal ? animal->AnimalData() : nullptr;
}

void AnimalPosition::SpawnVfx(Animal& newAnimal) const {
    background->SpawnVfx(newAnimal);
}

}
