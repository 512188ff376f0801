#include "tessary/dollhouse/animals/states/WalkStates.h"

#include "engine/time/Time.h"
#include "tessary/dollhouse/rules/HouseModel.h"

namespace Tessary::Dollhouse {

void WalkState::Enter() {
    if (animal.TrySetTargetPositionOnTheFloor()) {
        animal.PlayWalkAnimation(*animal.TargetPos);
    } else {
        animal.SetState(AnimalState::Idle);
    }
}

void WalkState::Execute() {
    if (animal.MoveTowards(*animal.TargetPos, animal.WalkSpeed() * engine::Time::Delta()))
        animal.SetState(AnimalState::Idle);
}

void WalkState::Exit() {
    Animations().ResetTrack(Shared::AnimationTrack::Direction);
}

void WalkOnGroundState::Enter() {
    constexpr float ANYWHERE = 100;
    const engine::NavigationMesh& ground = animal.House().GroundMesh();
    corners = ground.FindPath(animal.Position(), *animal.TargetPos);
    nextCorner = 0;
    // Where there are no ways it goes straight to the nearest one.
    if (corners.empty())
        if (const auto nearest = ground.Nearest(animal.Position(), ANYWHERE)) corners = {*nearest};
    if (corners.empty()) return animal.SetState(AnimalState::Idle);
    animal.PlayWalkAnimation(corners.front());
}

void WalkOnGroundState::Execute() {
    constexpr float WALK_STOP_DISTANCE = 0.2f;
    if (nextCorner < corners.size()) {
        const vec3 corner = corners[nextCorner];
        animal.UpdateWalkAnimation(corner);
        animal.MoveTowards(corner, animal.WalkSpeed() * engine::Time::Delta());
        // The mesh is only about as high as the ground.
        animal.Object().SetPosition(animal.House().GetFixedPositionOnTheGround(animal.Position()));
        if (animal.IsPositionReached(corner, WALK_STOP_DISTANCE)) ++nextCorner;
    }
    if (nextCorner >= corners.size()) animal.SetState(AnimalState::Idle);
}

void WalkOnGroundState::Exit() {
    Animations().ResetTrack(Shared::AnimationTrack::Direction);
}

}
