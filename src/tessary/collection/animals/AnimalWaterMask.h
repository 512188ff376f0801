#pragma once
#include "tessary/shared/world/AnimalSpeciesType.h"
#include "tessary/Tessary.h"

namespace engine {
class ParticleSystem;
class SkeletonRenderer;
class SpriteRenderer;
}

namespace Tessary::Collection {

/// How deep a species stands in the water, and how wide it is there.
class WaterEffectData {
public:
    AnimalSpeciesType AnimalType() const { return animalType; }
    /// From its feet to the surface.
    float HeightOffset() const { return heightOffset; }
    vec2 Scale() const { return scale; }

    void Fields(engine::FieldVisitor& field);

private:
    AnimalSpeciesType animalType = AnimalSpeciesType::Pompkins;
    float heightOffset = 0;
    vec2 scale{1};
};

/// Lets an animal stand in water: what is below the surface is hidden, and the water moves around it. The
/// sprite mask beside it acts within the animal's sorting group.
class AnimalWaterMask : public Component {
public:
    static constexpr int ANIMAL_SORTING_ORDER = 5;

    void Attach(engine::SkeletonRenderer& skeleton, AnimalSpeciesType species);
    /// The animal shows as a whole again.
    void Detach(SceneObject* parent);
    const engine::SkeletonRenderer* TargetSkeleton() const { return targetSkeleton.Get(); }

    void Fields(engine::FieldVisitor& field) override;

protected:
    void OnDestroy() override;

private:
    void ReleaseSkeleton();

    std::vector<WaterEffectData> waterEffectData;
    Ref<engine::SpriteRenderer> waterSprite;
    Ref<engine::ParticleSystem> rippleParticles;

    Ref<engine::SkeletonRenderer> targetSkeleton;
};

}
