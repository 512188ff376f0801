#pragma once
#include "engine/objects/authored/ContentCheck.h"
#include "engine/objects/Pool.h"
#include "tessary/collection/animals/AnimalWaterMask.h"
#include "tessary/dollhouse/animals/Water.h"
#include "tessary/effects/VfxBase.h"
#include "tessary/shared/animation/characters/AnimalAnimationsData.h"
#include "tessary/Tessary.h"

namespace engine {
class AudioClip;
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
class DollhousePool : public Component, public Water, public engine::ContentCheck {
public:
    bool IsInPool(const AnimalModel& animal) const override;
    VisitedItem* TryGetAvailablePoolSeat(const DollhouseAnimal& animal) const override;
    vec3 GetJumpOutPosition(const DollhouseAnimal& animal) const override;

    void PlayWaterSplash(DollhouseAnimal& animal) override;
    void AddWaterMask(DollhouseAnimal& animal) override;
    void RemoveWaterMask(DollhouseAnimal& animal) override;
    bool HasWaterMask(const DollhouseAnimal& animal) const;
    float DelayBeforeAddingWaterMask() const override { return delayBeforeAddingWaterMask; }
    void ExitPool(DollhouseAnimal& animal) override;

    Shared::AnimalAnim GetRandomIdleAnimation() const override;
    Shared::AnimalAnim GetRandomDanceAnimation() const;
    const PoolSplashAnim& GetRandomSplashAnimation() const;
    /// An animal that moves in the water is heard.
    void Paddle(DollhouseAnimal& animal) const;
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
    std::vector<Asset<engine::AudioClip>> paddleSfxList;
    Asset<engine::AudioClip> leaveSfx;
    std::vector<Shared::AnimalAnim> idleAnimations;
    std::vector<Shared::AnimalAnim> danceAnimations;
    std::vector<PoolSplashAnim> splashAnimations;

    engine::Pool<VfxBase> splashes;
    engine::Pool<Collection::AnimalWaterMask> masks;
};

}
