#include "tessary/dollhouse/animals/states/AirStates.h"

#include <algorithm>
#include <glm/geometric.hpp>

#include "engine/physics/Physics.h"
#include "engine/time/Time.h"
#include "tessary/dollhouse/animals/VisitedItem.h"
#include "tessary/dollhouse/animals/Water.h"
#include "tessary/dollhouse/House.h"
#include "tessary/dollhouse/rules/RoomModel.h"

namespace Tessary::Dollhouse {

using engine::Time;
using Shared::AnimalAnim;
using Shared::AnimationTrack;

// --- in the child's hand -----------------------------------------------------------------------------

void DragState::Enter() {
    animal.PickUp();
    // The water clings for a moment to whoever has just left it.
    animal.House().Water().RemoveWaterMask(animal);
    // It may come out of a door or off something small.
    animal.ScaleMultiplier = 1;
    animal.UpdateSize();
    animal.SetSortingOrder(1);
    Animations().ResetTrack(AnimationTrack::Direction);
    Animations().PlayAnimation(AnimalAnim::JumpMiddle, true);
    Animations().PlayAnimation(AnimalAnim::Emotion_Surprise, true);
}

void DragState::Execute() {
    if (animal.IsForgottenByFinger()) animal.CancelDrag(true);
}

void DragState::Exit() {
    animal.SetSortingOrder(0);
    Animations().ResetTrack(AnimationTrack::Emotion);
}

// --- put down ----------------------------------------------------------------------------------------

void FallState::Enter() {
    startPos = animal.Position();
    endPos = *animal.TargetJumpPos;
    time = 0;
    Animations().ResetTrack(AnimationTrack::Direction);
    Animations().PlayAnimation(AnimalAnim::JumpMiddle, true);
}

void FallState::Execute() {
    if (!animal.TargetJumpPos) return;
    time = std::min(time + animal.FallSpeed() * Time::Delta() * std::abs(engine::Physics::Gravity().y), 1.0f);
    animal.Object().SetPosition(engine::Mix(startPos, endPos, time * time));
    if (!animal.IsPositionReached(endPos)) return;
    animal.Object().SetPosition(endPos);
    animal.TargetJumpPos.reset();
}

void FallState::Exit() {
    // It may have been given the next one already.
    if (animal.TargetJumpPos == endPos) animal.TargetJumpPos.reset();
}

// --- thrown ------------------------------------------------------------------------------------------

void ThrownState::Enter() {
    animal.PickUp();
    targetFloor = nullptr;
    const float speed = glm::length(animal.Velocity);
    const vec3 direction = speed > 1e-5f ? animal.Velocity / speed : vec3(0);
    throwVelocity = std::min(speed, animal.MaxThrowVelocity());
    const vec2 thrown = vec2(direction) * throwVelocity;
    velocity = {thrown, thrown.y < 0 ? -1 : 1};
    Animations().PlayAnimation(AnimalAnim::JumpMiddle, true);
    Animations().PlayAnimation(AnimalAnim::Emotion_Surprise, true);
}

void ThrownState::Execute() {
    const float frameTime = Time::Delta();
    const float before = animal.Position().y;
    velocity += engine::Physics::Gravity() * frameTime * animal.Weight();
    velocity.z += frameTime * throwVelocity;
    animal.Velocity = velocity;
    animal.Object().SetPosition(animal.Position() + velocity * frameTime);
    animal.ClampAnimalInBounds();

    const vec3 position = animal.Position();
    const bool isRising = position.y > before;
    if (!isRising && !TryLandOnFloor(position)) TryLandOnGround(position);
}

bool ThrownState::TryLandOnFloor(vec3 position) {
    constexpr float HOUSE_DEPTH = 0.01f;
    constexpr float NEAR_THE_FLOOR = 0.1f;
    const HouseModel& house = animal.House();
    if (!targetFloor && std::abs(position.z - house.AnimalDefaultZPos()) <= HOUSE_DEPTH)
        targetFloor = house.TryGetTargetFloor(position);
    if (!targetFloor || position.y > targetFloor->bottomPos + NEAR_THE_FLOOR) return false;

    const DollhouseFloor& floor = *targetFloor;
    targetFloor = nullptr;
    if (!floor.IsWithinBounds(position.x, 0, true)) return false;
    animal.TargetFloor = &floor;
    animal.Object().SetPosition({position.x, floor.bottomPos, house.AnimalHouseZPos()});
    animal.TargetRoom = house.TryGetTargetFloor(animal.Body()).room;
    animal.SetState(AnimalState::Idle);
    return true;
}

void ThrownState::TryLandOnGround(vec3 position) {
    constexpr float NEAR_THE_GROUND = 0.01f;
    const HouseModel& house = animal.House();
    if (!house.IsOnTheGround(position)) return;
    if (position.y - house.GetYPosOnGround(position) > NEAR_THE_GROUND) return;
    animal.Object().SetPosition(house.GetClampedPosition(house.GetFixedPositionOnTheGround(position)));
    animal.SetState(animal.IsInPool() ? AnimalState::InsidePool : AnimalState::Idle);
}

void ThrownState::Exit() {
    animal.Velocity = vec3(0);
    Animations().ResetTrack(AnimationTrack::Emotion);
}

// --- a jump ------------------------------------------------------------------------------------------

void JumpState::Enter() {
    startPos = animal.Position();
    endPos = *animal.TargetJumpPos;
    startAnimalScale = animal.ScaleMultiplier;
    endAnimalScale = animal.TargetItem() ? animal.TargetItem()->AnimalScaleAtJumpPos() : 1;
    time = 0;
    isInMidAir = false;
    Animations().ResetTrack(AnimationTrack::Direction);
    // Who is in the air already has nothing to take off from.
    const AnimalState before = animal.OldState();
    if (before == AnimalState::Drag || before == AnimalState::Fall || before == AnimalState::Thrown)
        return TakeOff();
    Animations().PlayAnimation(endPos.x > startPos.x ? AnimalAnim::Right : AnimalAnim::Left, false);
    Animations().PlayAnimation(AnimalAnim::JumpStartEnd, false, {&animal, [this] { TakeOff(); }});
}

void JumpState::TakeOff() {
    isInMidAir = true;
    Animations().PlayAnimation(AnimalAnim::JumpMiddle, true);
}

void JumpState::Execute() {
    constexpr float HEIGHT = 1;
    constexpr float JUMP_TIME = 0.5f;
    if (!isInMidAir || !animal.TargetJumpPos) return;
    time += Time::Delta();
    if (time < JUMP_TIME) {
        const float share = time / JUMP_TIME;
        const float rise = 4 * HEIGHT * share * (1 - share);
        animal.Object().SetPosition(engine::Mix(startPos, endPos, share) + vec3(0, rise, 0));
        animal.ScaleMultiplier = engine::Mix(startAnimalScale, endAnimalScale, share);
        return;
    }
    animal.Object().SetPosition(endPos);
    animal.ScaleMultiplier = endAnimalScale;
    animal.TargetJumpPos.reset();
}

void JumpState::Exit() {
    // It may have been given the next one already.
    if (animal.TargetJumpPos == endPos) animal.TargetJumpPos.reset();
}

}
