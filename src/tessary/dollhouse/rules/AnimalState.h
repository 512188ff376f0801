#pragma once

namespace Tessary::Dollhouse {

/// What an animal of the house can be doing.
enum class AnimalState {
    Idle,
    Walk,
    WalkOnGround,
    Jump,
    Drag,
    Fall,
    Thrown,
    Spawn,
    InteractWithItem,
    InsideDoor,
    Happy,
    InsidePool
};
constexpr int AnimalStateCount = 12;

}
