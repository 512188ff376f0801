/*
 * Answers questions about the whole house by asking its floors in turn, and about the ground by
 * converting between height and depth. The order of the floors matters: searches for a landing
 * place run from the top down, and the ground queries take the first floor as the lowest. The
 * floors and rooms handed out are pointers into the vector of floors and the rooms it refers to,
 * so they hold only while that vector is left as it is. Items and doors are gathered afresh on
 * each call, so a room that has just opened is included.
 */
#include "tessary/dollhouse/rules/HouseModel.h"

#include <algorithm>
#include <ranges>

#include "engine/time/Random.h"
#include "tessary/dollhouse/rules/ItemModel.h"
#include "tessary/dollhouse/rules/RoomModel.h"

namespace Tessary::Dollhouse {

using engine::Random;

namespace {

constexpr int PATHING_SANITY_AMOUNT = 20;
/// How far a point may lie from where one can walk.
constexpr float GROUND_DISTANCE = 1;

// Also works when the range runs downwards: -0.5 between 0 and -2 gives 0.25. The two ends must
// differ, or it divides by zero.
float ShareOf(float value, float from, float to) {
    return std::clamp((value - from) / (to - from), 0.0f, 1.0f);
}

/// The open rooms of a floor whose door is free.
std::vector<DoorPlace> FreeDoors(const DollhouseFloor& floor) {
    std::vector<DoorPlace> doors;
    // A room without a door adds nothing, so each entry has its floor, room and door set.
    for (const DollhouseFloorRoom* place : floor.GetUnlockedRooms()) {
        ItemModel* door = place->room->Door();
        if (door && door->CanReserve(nullptr)) doors.push_back({{&floor, place->room.Get()}, door});
    }
    return doors;
}

}

void HouseModel::Fields(engine::FieldVisitor& field) {
    field("floors", floors);
    field("groundBottomPos", groundBottomPos);
    field("groundNearZPos", groundNearZPos);
    field("groundTopPos", groundTopPos);
    field("xAnimalBounds", xAnimalBounds);
    field("groundMesh", groundMesh);
    field("defaultAnimalZPos", defaultAnimalZPos);
    field("animalZPosInHouse", animalZPosInHouse);
    field("scaleMultiplierMinMax", scaleMultiplierMinMax);
    field("animalZPosInHouseMax", animalZPosInHouseMax);
    field("scaleMultiplierInsideMax", scaleMultiplierInsideMax);
}

void HouseModel::MeasureRooms() {
    for (DollhouseFloor& floor : floors) floor.MeasureRooms();
}

const DollhouseFloor* HouseModel::FloorOf(const RoomModel& room) const {
    for (const DollhouseFloor& floor : floors)
        for (const DollhouseFloorRoom& place : floor.rooms)
            if (place.room == &room) return &floor;
    return nullptr;
}

std::vector<RoomModel*> HouseModel::UnlockedRooms() const {
    std::vector<RoomModel*> open;
    for (const DollhouseFloor& floor : floors)
        for (const DollhouseFloorRoom* place : floor.GetUnlockedRooms()) open.push_back(place->room.Get());
    return open;
}

RoomModel* HouseModel::TryGetRoom(DollhouseRoomType roomType) const {
    for (const DollhouseFloor& floor : floors)
        if (RoomModel* room = floor.TryGetRoom(roomType)) return room;
    return nullptr;
}

const DollhouseFloor* HouseModel::TryGetTargetFloor(vec3 position) const {
    // From the top down, so the highest floor at or below the position wins. With floors at 0 and
    // 5, somebody at 7 lands on 5 if it is open there, otherwise on 0.
    for (const DollhouseFloor& floor : std::views::reverse(floors))
        if (position.y >= floor.bottomPos && floor.IsWithinBounds(position.x, 0, true)) return &floor;
    return nullptr;
}

RoomPlace HouseModel::TryGetTargetFloor(const engine::Bounds& animal) const {
    // A locked room does not end the search; it goes on with the floor below.
    for (const DollhouseFloor& floor : std::views::reverse(floors))
        if (RoomModel* room = floor.TryGetRoom(animal); room && room->IsUnlocked()) return {&floor, room};
    return {};
}

std::vector<ItemModel*> HouseModel::UsableItems() const {
    std::vector<ItemModel*> usable;
    for (const RoomModel* room : UnlockedRooms()) {
        const auto items = room->Items();
        usable.insert(usable.end(), items.begin(), items.end());
    }
    const auto outside = ItemsOutside();
    usable.insert(usable.end(), outside.begin(), outside.end());
    return usable;
}

bool HouseModel::IsUsable(const ItemModel& item) const {
    const auto usable = UsableItems();
    return std::ranges::find(usable, &item) != usable.end();
}

ItemModel* HouseModel::TryGetTargetItem(const engine::Bounds& animal) const {
    // Items in rooms come before those outside, so they win where both overlap the animal.
    for (ItemModel* item : UsableItems())
        if (item->IsOverlapingAnimal(animal)) return item;
    return nullptr;
}

DoorPlace HouseModel::TryGetOtherFloorDoor(const DollhouseFloor& currentFloor) const {
    // Every floor is equally likely, however many doors it has.
    std::vector<std::vector<DoorPlace>> candidates;
    for (const DollhouseFloor& floor : floors) {
        // Compares addresses, so the caller has to pass a floor of this house and not a copy.
        if (&floor == &currentFloor) continue;
        if (auto doors = FreeDoors(floor); !doors.empty()) candidates.push_back(std::move(doors));
    }
    // The inner pick chooses a floor, the outer one a door on it. With one door on one floor and
    // three on another, the single door has a chance of 1/2 and the others 1/6 each.
    return candidates.empty() ? DoorPlace{} : Random::Pick(Random::Pick(candidates));
}

DoorPlace HouseModel::TryGetFloorDoor(const DollhouseFloor& currentFloor) const {
    const auto doors = FreeDoors(currentFloor);
    return doors.empty() ? DoorPlace{} : doors.front();
}

bool HouseModel::ShouldBePutOnTheGround(vec3 position) const {
    // Reads the first floor, so the house needs at least one.
    return IsOnTheGround(position) || position.y < floors.front().bottomPos;
}

vec3 HouseModel::GetFixedPositionOnTheGround(vec3 position) const {
    // Heights from the lowest floor upwards are kept as they are; only the depth is then set, to
    // 0.
    const bool isInGap = groundTopPos < position.y && position.y < floors.front().bottomPos;
    const float y = isInGap ? groundTopPos : position.y;
    return {position.x, y, GetZFromY(y)};
}

vec3 HouseModel::GetGroundBelow(vec3 position) const {
    // Unlike the fix for the gap, this brings down any height above the ground, however far up.
    const float y = std::min(position.y, groundTopPos);
    return {position.x, y, GetZFromY(y)};
}

float HouseModel::GetZFromY(float y) const {
    // With a near edge at height -4 and depth -2 and the house at height 0, a height of -1 is 0.75
    // of the way up and gives a depth of -0.5.
    return engine::Mix(groundNearZPos, 0, ShareOf(y, groundBottomPos, groundTopPos));
}

float HouseModel::GetYPosOnGround(vec3 position) const {
    // The reverse of GetZFromY: in the same example a depth of -0.5 leads back to a height of -1.
    const float surface = engine::Mix(groundBottomPos, groundTopPos, ShareOf(position.z, groundNearZPos, 0));
    return std::min(position.y, surface);
}

std::optional<vec3> HouseModel::TryGetRandomPointOnGround() const {
    // Starts no lower than the camera may show, so that the sampled heights are not below the
    // view.
    const float lowest = std::max(groundBottomPos, CameraYBounds().x);
    for (int i = 0; i < PATHING_SANITY_AMOUNT; ++i) {
        const float x = Random::Float(xAnimalBounds);
        const float y = Random::Float(lowest, groundTopPos);
        if (IsInsideProhibitedBounds({x, y})) continue;
        const auto point = groundMesh->Nearest({x, y, GetZFromY(y)}, GROUND_DISTANCE);
        // Checked again because the mesh may have moved the point by up to GROUND_DISTANCE, back
        // into the prohibited bounds.
        if (point && !IsInsideProhibitedBounds(vec2(*point))) return point;
    }
    return {};
}

vec3 HouseModel::GetClampedPosition(vec3 position) const {
    // The sideways position is left free. The upper limit of the camera must not lie below the
    // ground's lowest point, as std::clamp needs ordered limits.
    return {position.x, std::clamp(position.y, groundBottomPos, CameraYBounds().y),
            std::clamp(position.z, groundNearZPos, 0.0f)};
}

float HouseModel::GetScaleMultiplier(float z) const {
    const float atTheHouse = scaleMultiplierMinMax.x;
    if (z > animalZPosInHouse)
        return engine::Mix(atTheHouse, scaleMultiplierInsideMax,
                           ShareOf(z, animalZPosInHouse, animalZPosInHouseMax));
    // Between the house and the near edge the size changes evenly: with multipliers 1 and 1.5 and
    // a near edge at -2, a depth of -1 gives 1.25. Depths from 0 up to animalZPosInHouse have a
    // share of 0 and keep the size at the house, where the inside range begins, so there is no
    // jump.
    return engine::Mix(atTheHouse, scaleMultiplierMinMax.y, ShareOf(z, 0, groundNearZPos));
}

}
