#pragma once
#include <map>

#include "tessary/shared/objects/Singleton.h"
#include "tessary/shared/world/AnimalSpeciesType.h"

namespace engine {
class SkeletonRenderer;
}

namespace Tessary::Collection {

/// A species' body, switched off, to be copied.
struct SpeciesSkeleton {
    AnimalSpeciesType type = AnimalSpeciesType::Pompkins;
    Ref<engine::SkeletonRenderer> skeleton;

    void Fields(engine::FieldVisitor& field);
};

/// Bodies of animals that are used again. Whoever takes one gives it the rig and the skin of its animal: it
/// may have been the body of another species.
class SkeletonPool : public Shared::Singleton<SkeletonPool> {
public:
    /// Switched on, and below the pool until the caller hangs it elsewhere.
    engine::SkeletonRenderer& GetSkeleton(std::string_view fullKey);
    void ReturnSkeleton(engine::SkeletonRenderer& skeleton, AnimalSpeciesType species);

    void Fields(engine::FieldVisitor& field) override;

private:
    using Skeletons = std::vector<Ref<engine::SkeletonRenderer>>;

    Ref<engine::SkeletonRenderer> PrefabOf(AnimalSpeciesType species) const;
    /// Its own, or else of the species that has most to spare. Nothing when no body is free.
    engine::SkeletonRenderer* TakeFree(AnimalSpeciesType species);

    std::vector<SpeciesSkeleton> skeletonData;
    /// Those that are free; the last one returned is the next one taken.
    std::map<AnimalSpeciesType, Skeletons> animalSkeletons;
};

}
