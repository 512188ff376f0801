#include "tessary/hexgame/play/rooms/BeachBackground.h"

#include <algorithm>

#include "engine/animation/SkeletonRenderer.h"
#include "tessary/collection/animals/AnimalWaterMask.h"
#include "tessary/hexgame/presentation/animals/Animal.h"

namespace Tessary::HexGame {

using Collection::AnimalWaterMask;

namespace {
const engine::Registered<BeachBackground> registered{"BeachBackground"};
}

void BeachBackground::Fields(engine::FieldVisitor& field) {
    Background::Fields(field);
    field("waterEffectPrefab", waterEffectPrefab);
}

Animal* BeachBackground::RemoveAnimal(AnimalPosition& place) {
    Animal* const animal = Background::RemoveAnimal(place);
    if (!animal) return nullptr;
    const auto worn = std::ranges::find(waterEffectPool, &animal->SkeletonAnimation(), [](const auto& mask) {
        return mask ? mask->TargetSkeleton() : nullptr;
    });
    if (worn != waterEffectPool.end()) {
        (*worn)->Detach(&Object());
        (*worn)->Object().SetActive(false);
    }
    return animal;
}

void BeachBackground::SpawnVfx(Animal& animal) {
    Background::SpawnVfx(animal);
    GetFreeWaterEffect().Attach(animal.SkeletonAnimation(), animal.Species());
}

AnimalWaterMask& BeachBackground::GetFreeWaterEffect() {
    std::erase_if(waterEffectPool, [](const auto& mask) { return !mask || mask->Object().IsDoomed(); });
    for (const auto& mask : waterEffectPool) {
        if (mask->Object().IsActive()) continue;
        mask->Object().SetActive(true);
        return *mask;
    }
    return *waterEffectPool.emplace_back(engine::Instantiate(*waterEffectPrefab, &Object()));
}

}
