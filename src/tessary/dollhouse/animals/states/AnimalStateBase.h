#pragma once
#include "tessary/dollhouse/animals/DollhouseAnimal.h"

namespace Tessary::Dollhouse {

/// Something that an animal can be doing.
class AnimalStateBase : public IState {
public:
    explicit AnimalStateBase(DollhouseAnimal& animal) : animal(animal) {}

    void Enter() override {}
    void Execute() override {}
    void Exit() override {}

protected:
    Shared::AnimalAnimationsController& Animations() const { return animal.AnimController(); }

    DollhouseAnimal& animal;
};

}
