#pragma once
#include "tessary/dollhouse/animals/states/AnimalStateBase.h"

namespace Tessary::Dollhouse {

/// Uses an item, which tells it what to do and when it may go.
class InteractWithItemState : public AnimalStateBase {
public:
    using AnimalStateBase::AnimalStateBase;
    void Enter() override;
    void Execute() override;
    void Exit() override;

private:
    void OnDone();

    Ref<VisitedItem> item;
};

/// Hidden between two doors.
class InsideDoorState : public AnimalStateBase {
public:
    using AnimalStateBase::AnimalStateBase;
    void Enter() override;
    void Execute() override;
    void Exit() override;

private:
    float timer = 0;
};

/// Has come down in the water, and looks for a seat there.
class InsidePoolState : public AnimalStateBase {
public:
    using AnimalStateBase::AnimalStateBase;
    void Enter() override;
    void Exit() override;

private:
    Routine Bathe();

    RoutineHandle bathing;
    /// The seat or the way out takes care of the water around it.
    bool isWaterHandedOver = false;
};

}
