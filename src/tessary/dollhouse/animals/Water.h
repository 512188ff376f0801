#pragma once
#include "tessary/shared/animation/characters/AnimalAnimationsData.h"
#include "tessary/Tessary.h"

namespace Tessary::Dollhouse {

class AnimalModel;
class DollhouseAnimal;
class VisitedItem;

/// The water as those know it who bathe in it.
class Water {
public:
    virtual ~Water() = default;
    virtual bool IsInPool(const AnimalModel& animal) const = 0;
    /// The nearest free seat where the animal is, nothing if there is none.
    virtual VisitedItem* TryGetAvailablePoolSeat(const DollhouseAnimal& animal) const = 0;
    /// Beside the nearest seat.
    virtual vec3 GetJumpOutPosition(const DollhouseAnimal& animal) const = 0;

    virtual void PlayWaterSplash(DollhouseAnimal& animal) = 0;
    /// Hides what is below the surface.
    virtual void AddWaterMask(DollhouseAnimal& animal) = 0;
    /// Harmless for an animal without one.
    virtual void RemoveWaterMask(DollhouseAnimal& animal) = 0;
    /// Seconds between a splash and the change of the mask.
    virtual float DelayBeforeAddingWaterMask() const = 0;
    /// An animal jumps out: the water splashes and then lets go of it.
    virtual void ExitPool(DollhouseAnimal& animal) = 0;
    virtual Shared::AnimalAnim GetRandomIdleAnimation() const = 0;
};

}
