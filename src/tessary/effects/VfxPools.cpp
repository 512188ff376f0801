#include "tessary/effects/VfxPools.h"

#include <algorithm>

#include "engine/time/Random.h"

namespace Tessary {

namespace {
const engine::Registered<VfxSetPool> registeredSets{"VfxSetPool"};
const engine::Registered<AnimalVfxSet> registeredSet{"AnimalVfxSet"};
const engine::Registered<AnimalVfxPool> registeredAnimals{"AnimalVfxPool"};
}

void VfxSetPool::Fields(engine::FieldVisitor& field) {
    Component::Fields(field);
    field("vfxPrefab", vfxPrefab);
}

VfxSet* VfxSetPool::TryGetVfx() {
    return vfxPrefab ? &vfxPool.Take(*vfxPrefab, nullptr, engine::Pose()) : nullptr;
}

void AnimalVfxSet::Fields(engine::FieldVisitor& field) {
    VfxSet::Fields(field);
    field("type", type);
}

void AnimalVfxPool::Fields(engine::FieldVisitor& field) {
    Component::Fields(field);
    field("animalVfxPrefabs", animalVfxPrefabs);
}

AnimalVfxSet* AnimalVfxPool::TryGetVfx(AnimalVfxType vfxType, SceneObject* vfxParent) {
    AnimalVfxSet* vfx = FindFree(vfxType);
    if (vfx) {
        vfx->Object().SetParent(vfxParent);
    } else {
        const AnimalVfxSet* prefab = FindPrefab(vfxType);
        if (!prefab) return nullptr;
        vfx = animalVfxPool.emplace_back(engine::Instantiate(*prefab, vfxParent, engine::Pose())).Get();
    }
    lastAnimalVfxType = vfx->Type();
    return vfx;
}

AnimalVfxSet* AnimalVfxPool::FindFree(AnimalVfxType vfxType) const {
    const auto found = std::ranges::find_if(animalVfxPool, [&](const auto& vfx) {
        if (!vfx || vfx->IsVfxPlaying()) return false;
        return vfxType == AnimalVfxType::Random ? vfx->Type() != lastAnimalVfxType : vfx->Type() == vfxType;
    });
    return found == animalVfxPool.end() ? nullptr : found->Get();
}

const AnimalVfxSet* AnimalVfxPool::FindPrefab(AnimalVfxType vfxType) const {
    if (animalVfxPrefabs.empty()) return nullptr;
    if (vfxType == AnimalVfxType::Random) return engine::Random::Pick(animalVfxPrefabs).Get();
    const auto found =
        std::ranges::find_if(animalVfxPrefabs, [&](const auto& prefab) { return prefab->Type() == vfxType; });
    return found == animalVfxPrefabs.end() ? nullptr : found->Get();
}

}
