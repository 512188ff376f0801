#pragma once
#include "tessary/dollhouse/animals/states/AnimalStateBase.h"

namespace Tessary::Dollhouse {

struct DollhouseFloor;

/// Hangs from the child's finger, which moves it.
class DragState : public AnimalStateBase {
public:
    using AnimalStateBase::AnimalStateBase;
    void Enter() override;
    void Execute() override;
    void Exit() override;
};

/// Was put down: straight to where it was told to land.
class FallState : public AnimalStateBase {
public:
    using AnimalStateBase::AnimalStateBase;
    void Enter() override;
    void Execute() override;
    void Exit() override;

private:
    vec3 startPos{0};
    vec3 endPos{0};
    /// From 0 to 1.
    float time = 0;
};

/// Flies until there is a floor or the ground below it. On the way it drifts towards the house.
class ThrownState : public AnimalStateBase {
public:
    using AnimalStateBase::AnimalStateBase;
    void Enter() override;
    void Execute() override;
    void Exit() override;

private:
    bool TryLandOnFloor(vec3 position);
    void TryLandOnGround(vec3 position);

    float throwVelocity = 0;
    vec3 velocity{0};
    /// Above which it falls.
    const DollhouseFloor* targetFloor = nullptr;
};

/// An arc to an item or down from it.
class JumpState : public AnimalStateBase {
public:
    using AnimalStateBase::AnimalStateBase;
    void Enter() override;
    void Execute() override;
    void Exit() override;

private:
    void TakeOff();

    vec3 startPos{0};
    vec3 endPos{0};
    float startAnimalScale = 1;
    float endAnimalScale = 1;
    /// It stands until it has taken off.
    bool isInMidAir = false;
    float time = 0;
};

}
