#pragma once
#include "tessary/dollhouse/animals/states/AnimalStateBase.h"

namespace Tessary::Dollhouse {

/// Along a floor.
class WalkState : public AnimalStateBase {
public:
    using AnimalStateBase::AnimalStateBase;
    void Enter() override;
    void Execute() override;
    void Exit() override;
};

/// Over the ground, around the pool.
class WalkOnGroundState : public AnimalStateBase {
public:
    using AnimalStateBase::AnimalStateBase;
    void Enter() override;
    void Execute() override;
    void Exit() override;

private:
    std::vector<vec3> corners;
    std::size_t nextCorner = 0;
};

}
