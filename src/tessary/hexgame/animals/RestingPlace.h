#pragma once
#include "tessary/Tessary.h"

namespace Tessary::HexGame {

class Animal;

/// A place beside the board as the animal knows it that jumps there.
class RestingPlace {
public:
    virtual ~RestingPlace() = default;
    virtual vec3 GetWorldPos() const = 0;
    /// It lies on something that moves.
    virtual bool ShouldUpdatePos() const = 0;
    /// Within the places beside the board.
    virtual int SortingOrder() const = 0;
    /// An animal has arrived.
    virtual void SpawnVfx(Animal& newAnimal) const = 0;
};

}
