#pragma once
#include "tessary/dollhouse/animals/states/AnimalStateBase.h"

namespace Tessary::Dollhouse {

/// Appears and shows its power.
class SpawnState : public AnimalStateBase {
public:
    using AnimalStateBase::AnimalStateBase;
    void Enter() override;
    void Execute() override;
    void Exit() override;

private:
    Routine Appear();
    Routine ShowPower();
    bool TrySetNextState();

    RoutineHandle appearing;
};

}
