#pragma once
#include "engine/objects/Pool.h"
#include "tessary/effects/VfxSet.h"
#include "tessary/shared/world/AnimalVfxType.h"

namespace Tessary {

/// Hands out copies of one set of effects. Whoever gets one puts it where it is to play.
class VfxSetPool : public Component {
public:
    /// Nothing only when there is no template.
    VfxSet* TryGetVfx();

    void Fields(engine::FieldVisitor& field) override;

private:
    Ref<VfxSet> vfxPrefab;
    engine::Pool<VfxSet> vfxPool{[](const VfxSet& vfx) { return !vfx.IsVfxPlaying(); }};
};

/// The power of an animal.
class AnimalVfxSet : public VfxSet {
public:
    AnimalVfxType Type() const { return type; }

    void Fields(engine::FieldVisitor& field) override;

private:
    AnimalVfxType type = AnimalVfxType::None;
};

/// Hands out the powers of animals.
class AnimalVfxPool : public Component {
public:
    /// A random type is another one than last time, if one is free. Nothing for a type without a template.
    AnimalVfxSet* TryGetVfx(AnimalVfxType vfxType, SceneObject* vfxParent);

    void Fields(engine::FieldVisitor& field) override;

private:
    AnimalVfxSet* FindFree(AnimalVfxType vfxType) const;
    const AnimalVfxSet* FindPrefab(AnimalVfxType vfxType) const;

    /// The first of a type counts.
    std::vector<Ref<AnimalVfxSet>> animalVfxPrefabs;
    AnimalVfxType lastAnimalVfxType = AnimalVfxType::None;
    std::vector<Ref<AnimalVfxSet>> animalVfxPool;
};

}
