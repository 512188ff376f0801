#include "tessary/collection/animals/SkeletonPool.h"

#include <algorithm>

#include "engine/animation/SkeletonRenderer.h"
#include "tessary/collection/AnimalManager.h"

namespace Tessary::Collection {

namespace {
const engine::Registered<SkeletonPool> registered{"SkeletonPool"};
}

void SpeciesSkeleton::Fields(engine::FieldVisitor& field) {
    field("type", type);
    field("skeleton", skeleton);
}

void SkeletonPool::Fields(engine::FieldVisitor& field) {
    Singleton::Fields(field);
    field("skeletonData", skeletonData);
}

engine::SkeletonRenderer& SkeletonPool::GetSkeleton(std::string_view fullKey) {
    const AnimalSpeciesType species = AnimalManager::GetSpeciesType(fullKey);
    auto* skeleton = TakeFree(species);
    if (!skeleton) skeleton = &engine::Instantiate(*PrefabOf(species), &Object());
    skeleton->Object().SetActive(true);
    return *skeleton;
}

Ref<engine::SkeletonRenderer> SkeletonPool::PrefabOf(AnimalSpeciesType species) const {
    const auto found = std::ranges::find(skeletonData, species, &SpeciesSkeleton::type);
    return found == skeletonData.end() ? nullptr : found->skeleton;
}

engine::SkeletonRenderer* SkeletonPool::TakeFree(AnimalSpeciesType species) {
    Skeletons* source = &animalSkeletons[species];
    if (source->empty())
        source = &std::ranges::max_element(animalSkeletons, {}, [](const auto& entry) {
                      return entry.second.size();
                  })->second;
    if (source->empty()) return nullptr;
    auto* const skeleton = source->back().Get();
    source->pop_back();
    return skeleton;
}

void SkeletonPool::ReturnSkeleton(engine::SkeletonRenderer& skeleton, AnimalSpeciesType species) {
    SceneObject& body = skeleton.Object();
    body.SetParent(&Object());
    body.SetLocalRotation({1, 0, 0, 0});
    body.SetLocalScale(1);
    body.SetActive(false);
    animalSkeletons[species].emplace_back(skeleton);
}

}
