#include "tessary/dollhouse/rules/AnimalModel.h"

#include <algorithm>
#include <glm/geometric.hpp>

#include "engine/log/Log.h"
#include "engine/time/Random.h"
#include "tessary/dollhouse/rules/HouseModel.h"
#include "tessary/dollhouse/rules/ItemModel.h"
#include "tessary/dollhouse/rules/RoomModel.h"

namespace Tessary::Dollhouse {

using engine::Random;
using enum AnimalState;

void AnimalModel::Fields(engine::FieldVisitor& field) {
    field("itemCooldownTimeMinMax", itemCooldownTimeMinMax);
    field("doorCooldownTimeMinMax", doorCooldownTimeMinMax);
    field("minThrowVelocity", minThrowVelocity);
    field("maxThrowVelocity", maxThrowVelocity);
}

// --- what it does ------------------------------------------------------------------------------------

void AnimalModel::SetStates(States newStates) {
    states = std::move(newStates);
    AddTransitions();
}

void AnimalModel::AddTransitions() {
    const auto add = [this](AnimalState from, AnimalState to, StateMachine::Condition condition) {
        stateMachine.AddTransition(At(from), At(to), std::move(condition));
    };
    const auto wantsToJump = [this] { return TargetJumpPos.has_value(); };
    const auto hasLanded = [this] { return !TargetJumpPos; };

    add(Walk, InteractWithItem, [this] { return CanInteract() && TargetItem()->IsDoor(); });
    add(Walk, Jump, wantsToJump);
    add(Idle, Jump, wantsToJump);  // `Happy`, too, which is of the same class
    add(WalkOnGround, Jump, wantsToJump);

    add(Jump, InteractWithItem, [this] { return !TargetJumpPos && CanInteract(); });
    // It has lost the item on the way and can't stay on it.
    add(Jump, Fall, [this] {
        if (TargetJumpPos || IsStanding()) return false;
        SetFallTarget();
        return true;
    });
    add(Jump, WalkOnGround, [this] {
        return !TargetJumpPos && TrySetRandomStateSettings(WalkOnGround) && CanEnterState(WalkOnGround);
    });
    add(Jump, Idle, hasLanded);

    add(Fall, InsidePool, [this] { return !TargetJumpPos && IsInPool(); });
    add(Fall, Idle, hasLanded);
}

void AnimalModel::UpdateState(float frameTime) {
    stateMachine.UpdateManually();
    if (CurrentState() > WalkOnGround) return;
    itemCooldownTimer -= frameTime;
    doorCooldownTimer -= frameTime;
}

AnimalState AnimalModel::StateOf(const IState* state) const {
    const auto found = std::ranges::find(states, state, &std::unique_ptr<IState>::get);
    return state && found != states.end() ? static_cast<AnimalState>(found - states.begin()) : Idle;
}

bool AnimalModel::CanEnterState(AnimalState state) const {
    switch (state) {
        case Walk:
            return TargetPos && TargetFloor;
        case WalkOnGround:
            return TargetPos && !TargetFloor;
        case Jump:
        case Fall:
            return TargetJumpPos.has_value();
        case Drag:
            return CurrentState() != Spawn;
        case InteractWithItem:
            return TargetItem() && (CanInteract() || TargetItem()->CanReserve(this));
        case Happy:
            return CurrentState() <= WalkOnGround;
        default:
            return true;
    }
}

void AnimalModel::SetState(AnimalState state) {
    stateMachine.SetState(At(state));
}

bool AnimalModel::TrySetState(AnimalState state) {
    if (!CanEnterState(state) && !(TrySetRandomStateSettings(state) && CanEnterState(state))) return false;
    SetState(state);
    return true;
}

bool AnimalModel::TrySetRandomState(std::vector<AnimalState> candidates) {
    Random::Shuffle(candidates);
    if (std::ranges::any_of(candidates, [this](AnimalState state) { return TrySetState(state); }))
        return true;
    engine::Log::Warning(animalKey + " can't enter any state");
    return false;
}

// --- where it goes -----------------------------------------------------------------------------------

bool AnimalModel::TrySetRandomStateSettings(AnimalState state) {
    if (state == Walk) return TrySetTargetPositionOnTheFloor();
    if (state != WalkOnGround || TargetFloor) return false;
    const auto point = House().TryGetRandomPointOnGround();
    if (point) TargetPos = House().GetClampedPosition(*point);
    return point.has_value();
}

bool AnimalModel::TrySetTargetPositionOnTheFloor() {
    TargetPos.reset();
    if (TargetFloor) TargetPos = TargetFloor->GetRandomPosition(Position().x, House().AnimalHouseZPos());
    return TargetPos.has_value();
}

bool AnimalModel::IsPositionReached(vec3 point, float distance) const {
    return glm::distance(Position(), point) <= distance;
}

vec3 AnimalModel::Enter(const RoomPlace& place, float x) {
    TargetRoom = place.room;
    TargetFloor = place.floor;
    return {place.floor->GetClampedPosX(*place.room, x), place.floor->bottomPos, House().AnimalHouseZPos()};
}

AnimalState AnimalModel::SetNextState(bool jumpOut, std::optional<vec3> jumpOutPos) {
    TargetPos.reset();
    TargetJumpPos.reset();
    if (const RoomPlace place = House().TryGetTargetFloor(Body())) {
        const float reach = 2 * Body().Size().x;
        const vec3 beside = Enter(place, Position().x + Random::Float(-reach, reach));
        (jumpOut ? TargetJumpPos : TargetPos) = beside;
        return jumpOut ? Jump : Walk;
    }
    TargetFloor = nullptr;
    TargetRoom = nullptr;
    TargetJumpPos = House().GetGroundBelow(jumpOutPos.value_or(Position()));
    return jumpOut ? Jump : Fall;
}

bool AnimalModel::IsStanding() const {
    const vec3 feet = Position();
    const float surface = TargetFloor ? TargetFloor->bottomPos : House().GetYPosOnGround(feet);
    return std::abs(feet.y - surface) <= REACH;
}

void AnimalModel::SetFallTarget() {
    SetNextState(false);
    if (!TargetJumpPos) TargetJumpPos = TargetPos;
}

// --- items -------------------------------------------------------------------------------------------

ItemModel* AnimalModel::TargetItem() const {
    return item && item->IsFor(*this) ? item.Get() : nullptr;
}

bool AnimalModel::CanInteract() const {
    return item && item->CanInteract(*this);
}

void AnimalModel::TakeItem(ItemModel& newItem) {
    GiveUpItem();
    newItem.Reserve(*this);
    item = newItem;
}

void AnimalModel::GiveUpItem() {
    if (item) item->Release(*this);
    item = nullptr;
}

// --- what it meets -----------------------------------------------------------------------------------

void AnimalModel::StartCooldowns() {
    RestartCooldowns();
    itemCooldownTimer = Random::Float(0, itemCooldownTimeMinMax.x);
}

void AnimalModel::RestartCooldowns() {
    itemCooldownTimer = Random::Float(itemCooldownTimeMinMax);
    doorCooldownTimer = Random::Float(doorCooldownTimeMinMax);
}

bool AnimalModel::MeetItem(ItemModel& met, bool hasBegun) {
    const AnimalState state = CurrentState();
    const bool isLooking = hasBegun ? state == Walk || state == WalkOnGround : state == Idle;
    const bool isTiredOfDoors = state == Walk && met.IsDoor() && doorCooldownTimer > 0;
    if (!isLooking || isTiredOfDoors || itemCooldownTimer > 0 || TargetItem()) return false;
    // It may stand behind the wall of a locked room.
    if (!met.CanReserve(this) || !House().IsUsable(met)) return false;

    TakeItem(met);
    TargetPos = Position();
    TargetJumpPos = met.GetAnimalJumpPosition(nullptr);
    return true;
}

void AnimalModel::MeetRoom(RoomModel& room) {
    if (CurrentState() == Walk && TargetFloor && room.IsUnlocked()) TargetRoom = room;
}

bool AnimalModel::IsWayBlockedBy(const AnimalModel& other) const {
    if (CurrentState() != Walk || other.CurrentState() != Idle || TargetItem() || !TargetPos) return false;
    const float halfWidth = Body().Size().x / 2;
    const engine::Bounds body = other.Body();
    return body.min.x - halfWidth <= TargetPos->x && TargetPos->x <= body.max.x + halfWidth;
}

// --- the child's hand --------------------------------------------------------------------------------

void AnimalModel::PickUp() {
    GiveUpItem();
    TargetFloor = nullptr;
    TargetRoom = nullptr;
    TargetPos.reset();
    TargetJumpPos.reset();
}

void AnimalModel::HoverOver(ItemModel* found) {
    if (found && found == TargetItem()) return;
    GiveUpItem();
    if (found && found->TryHoverOver(*this)) item = *found;
}

void AnimalModel::CancelDrag(bool tryPlace) {
    const vec3 position = Position();
    if (ItemModel* below = TargetItem()) {
        TakeItem(*below);
        TargetJumpPos = below->GetAnimalJumpPosition(this);
        return SetState(Jump);
    }
    if (const RoomPlace place = tryPlace ? House().TryGetTargetFloor(Body()) : RoomPlace{}) {
        TargetJumpPos = Enter(place, position.x);
        return SetState(Fall);
    }
    if (!tryPlace || glm::length(Velocity) > minThrowVelocity || !House().ShouldBePutOnTheGround(position))
        return SetState(Thrown);
    TargetJumpPos = House().GetFixedPositionOnTheGround(position);
    SetState(Fall);
}

}
