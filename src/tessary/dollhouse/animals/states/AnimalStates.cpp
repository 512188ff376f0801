#include "tessary/dollhouse/animals/states/AnimalStates.h"

#include "tessary/dollhouse/animals/states/AirStates.h"
#include "tessary/dollhouse/animals/states/AnimatedState.h"
#include "tessary/dollhouse/animals/states/SpawnState.h"
#include "tessary/dollhouse/animals/states/VisitStates.h"
#include "tessary/dollhouse/animals/states/WalkStates.h"

namespace Tessary::Dollhouse {

using enum AnimalState;

DollhouseAnimal::States MakeAnimalStates(DollhouseAnimal& animal) {
    using Bundle = Shared::AnimalAnimBundle;
    return {
        std::make_unique<AnimatedState>(animal, Bundle::Idle, vec2(1, 6), std::vector{Walk, WalkOnGround}),
        std::make_unique<WalkState>(animal),
        std::make_unique<WalkOnGroundState>(animal),
        std::make_unique<JumpState>(animal),
        std::make_unique<DragState>(animal),
        std::make_unique<FallState>(animal),
        std::make_unique<ThrownState>(animal),
        std::make_unique<SpawnState>(animal),
        std::make_unique<InteractWithItemState>(animal),
        std::make_unique<InsideDoorState>(animal),
        std::make_unique<AnimatedState>(animal, Bundle::Happy, vec2(2, 4),
                                        std::vector{Idle, Walk, WalkOnGround}),
        std::make_unique<InsidePoolState>(animal)};
}

}
