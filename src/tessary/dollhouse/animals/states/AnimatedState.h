#pragma once
#include "tessary/dollhouse/animals/states/AnimalStateBase.h"

namespace Tessary::Dollhouse {

/// Stands there for a while, in one of the ways of a bundle.
class AnimatedState : public AnimalStateBase {
public:
    /// `timeMinMax` in seconds.
    AnimatedState(DollhouseAnimal& animal, Shared::AnimalAnimBundle animBundle, vec2 timeMinMax,
                  std::vector<AnimalState> nextStates)
        : AnimalStateBase(animal),
          animBundle(animBundle),
          timeMinMax(timeMinMax),
          nextStates(std::move(nextStates)) {}

    void Enter() override;
    void Execute() override;

private:
    void SetTimer();
    void LookAtNeighbour();

    Shared::AnimalAnimBundle animBundle;
    vec2 timeMinMax;
    std::vector<AnimalState> nextStates;
    float timer = 0;
};

}
