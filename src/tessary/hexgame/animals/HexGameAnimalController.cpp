#include "tessary/hexgame/animals/HexGameAnimalController.h"

#include <algorithm>

#include "tessary/effects/cells/SortingOrderHelper.h"
#include "tessary/effects/VfxPools.h"
#include "tessary/hexgame/animals/Animal.h"

namespace Tessary::HexGame {

namespace {
const engine::Registered<HexGameAnimalController> registered{"HexGameAnimalController"};
}

void HexGameAnimalController::Fields(engine::FieldVisitor& field) {
    Component::Fields(field);
    field("animalPrefab", animalPrefab);
    field("animalVfxPool", animalVfxPool);
    field("animalParent", animalParent);
}

Animal& HexGameAnimalController::InstantiateAnimal(Asset<Collection::AnimalData> animalData,
                                                   engine::ivec3 cell, vec3 cellWorldPos) {
    constexpr float BEFORE_THE_CELL = 0.001f;
    Animal& animal = GetFromPoolOrSpawnNew(cellWorldPos - vec3(0, 0, BEFORE_THE_CELL));
    animal.SetSortingOrder(SortingOrderHelper::GetOrder(cell, CellSortingOrderType::Tile));
    animal.SetUpAnimal(*animalVfxPool, std::move(animalData));
    return animal;
}

Animal& HexGameAnimalController::GetFromPoolOrSpawnNew(vec3 worldAnimalPos) {
    return animalsPool.Take(*animalPrefab, animalParent.Get(), engine::Pose{worldAnimalPos});
}

void HexGameAnimalController::Clear() {
    for (const auto& animal : animalsPool.Used()) animal->ReturnToPool();
}

void HexGameAnimalController::ReactToGameOver(bool won) {
    for (const auto& animal : animalsPool.Used()) animal->UpdateIdleAnimationState(won);
}

bool HexGameAnimalController::IsAnyDoingDamage() const {
    return std::ranges::any_of(animalsPool.Used(), &Animal::IsDamaging, &Ref<Animal>::operator*);
}

Animal* HexGameAnimalController::TryGetAnimal(std::string_view animalKey) const {
    for (const auto& animal : animalsPool.Used())
        if (animal->AnimalData()->FullKey() == animalKey) return animal.Get();
    return nullptr;
}

}
