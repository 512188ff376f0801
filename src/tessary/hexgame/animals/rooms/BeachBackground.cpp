#include "tessary/hexgame/animals/rooms/BeachBackground.h"

#include <algorithm>

#include "engine/animation/SkeletonRenderer.h"
#include "tessary/collection/animals/AnimalWaterMask.h"
#include "tessary/hexgame/animals/Animal.h"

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
    for (const auto& mask : waterEffectPool.Used()) {
        if (mask->TargetSkeleton() != &animal->SkeletonAnimation()) continue;
        mask->Detach(&Object());
        mask->Object().SetActive(false);
    }
    return animal;
}

void BeachBackground::SpawnVfx(Animal& animal) {
    Background::SpawnVfx(animal);
    AnimalWaterMask& water = waterEffectPool.Take(*waterEffectPrefab, &Object());
    water.Attach(animal.SkeletonAnimation(), animal.Species());
    animal.ShareLight(water.Object());
}

}
