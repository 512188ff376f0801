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
    const auto path = animal.House().GroundMesh().FindPath(animal.Position(), *animal.TargetPos);
    if (!path.isFound) return animal.SetState(AnimalState::Idle);
    corners = path.corners;
    nextCorner = 0;
    animal.PlayWalkAnimation(*animal.TargetPos);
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
