#pragma once
#include "engine/authored/ContentCheck.h"
#include "engine/objects/Pool.h"
#include "tessary/collection/animals/AnimalWaterMask.h"
#include "tessary/effects/VfxBase.h"
#include "tessary/shared/animation/characters/AnimalAnimationsData.h"
#include "tessary/Tessary.h"

namespace engine {
class Collider2D;
}

namespace Tessary::Dollhouse {

class AnimalModel;
class DollhouseAnimal;
class DollhousePoolSeat;

/// An animation in the water, and when the water splashes in it.
struct PoolSplashAnim {
    Shared::AnimalAnim anim{};
    /// Seconds from its start, ascending.
    std::vector<float> splashTimes;

    void Fields(engine::FieldVisitor& field);
};

/// The water in which animals bathe: how it splashes, and how it hides what is below its surface.
class DollhousePool : public Component, public engine::ContentCheck {
public:
    bool IsInPool(const AnimalModel& animal) const;
    /// The nearest free seat where the animal is, nothing if there is none.
    DollhousePoolSeat* TryGetAvailablePoolSeat(const DollhouseAnimal& animal) const;
    /// Beside the nearest seat.
    vec3 GetJumpOutPosition(const DollhouseAnimal& animal) const;

    void PlayWaterSplash(DollhouseAnimal& animal);
    void AddWaterMask(DollhouseAnimal& animal);
    /// Harmless for an animal without one.
    void RemoveWaterMask(DollhouseAnimal& animal);
    bool HasWaterMask(const DollhouseAnimal& animal) const;
    /// Seconds between a splash and the change of the mask.
    float DelayBeforeAddingWaterMask() const { return delayBeforeAddingWaterMask; }
    /// An animal jumps out: the water splashes and then lets go of it.
    void ExitPool(DollhouseAnimal& animal);

    Shared::AnimalAnim GetRandomIdleAnimation() const;
    Shared::AnimalAnim GetRandomDanceAnimation() const;
    const PoolSplashAnim& GetRandomSplashAnimation() const;
    /// Of a stay on a seat.
    float GetRandomInteractionTime() const;

    void Fields(engine::FieldVisitor& field) override;
    /// What bathers would miss.
    void FindFaults(std::vector<std::string>& faults) override;

private:
    Ref<engine::Collider2D> poolCollider;
    std::vector<Ref<DollhousePoolSeat>> seats;
    Ref<VfxBase> waterSplashVfxPrefab;
    vec3 waterSplashOffset{0};
    Ref<Collection::AnimalWaterMask> waterMaskPrefab;
    float delayBeforeAddingWaterMask = 0;
    vec2 interactionTimeMinMax{0};
    std::vector<Shared::AnimalAnim> idleAnimations;
    std::vector<Shared::AnimalAnim> danceAnimations;
    std::vector<PoolSplashAnim> splashAnimations;

    engine::Pool<VfxBase> splashes;
    engine::Pool<Collection::AnimalWaterMask> masks;
};

}
