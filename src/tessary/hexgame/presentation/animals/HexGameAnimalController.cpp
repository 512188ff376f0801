#include "tessary/hexgame/presentation/animals/HexGameAnimalController.h"

#include <algorithm>

#include "tessary/effects/cells/SortingOrderHelper.h"
#include "tessary/hexgame/presentation/animals/Animal.h"
#include "tessary/effects/VfxPools.h"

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
    animal.SetUpAnimal(*this, std::move(animalData));
    return animal;
}

Animal& HexGameAnimalController::GetFromPoolOrSpawnNew(vec3 worldAnimalPos) {
    Animal* animal = TakeFromPool();
    if (animal) {
        animal->Object().SetPosition(worldAnimalPos);
        animal->Object().SetActive(true);
    } else {
        animal = &engine::Instantiate(*animalPrefab, animalParent.Get(), engine::Pose{worldAnimalPos});
    }
    animals.push_back(*animal);
    return *animal;
}

Animal* HexGameAnimalController::TakeFromPool() {
    // Those whose parent was destroyed are gone.
    std::erase_if(animalsPool, [](const auto& animal) { return !animal || animal->Object().IsDoomed(); });
    if (animalsPool.empty()) return nullptr;
    Animal* const first = animalsPool.front().Get();
    animalsPool.erase(animalsPool.begin());
    return first;
}

void HexGameAnimalController::ReturnToPool(Animal& animal) {
    const auto found = std::ranges::find(animals, &animal);
    if (found == animals.end()) return;
    animals.erase(found);
    animalsPool.push_back(animal);
    animal.Object().SetActive(false);
}

void HexGameAnimalController::Clear() {
    for (const auto& animal : Living()) ReturnToPool(*animal);
    animals.clear();
}

std::vector<Ref<Animal>> HexGameAnimalController::Living() const {
    std::vector<Ref<Animal>> living = animals;
    std::erase_if(living, [](const auto& animal) { return !animal || !animal->AnimalData(); });
    return living;
}

AnimalVfxSet* HexGameAnimalController::TryGetVfx(AnimalVfxType vfxType) const {
    return animalVfxPool->TryGetVfx(vfxType, &animalVfxPool->Object());
}

void HexGameAnimalController::ReactToGameOver(bool won) {
    for (const auto& animal : Living()) animal->UpdateIdleAnimationState(won);
}

bool HexGameAnimalController::IsAnyDoingDamage() const {
    return std::ranges::any_of(Living(), &Animal::IsDamaging, &Ref<Animal>::operator*);
}

Animal* HexGameAnimalController::TryGetAnimal(std::string_view animalKey) const {
    for (const auto& animal : Living())
        if (animal->AnimalData()->FullKey() == animalKey) return animal.Get();
    return nullptr;
}

}
