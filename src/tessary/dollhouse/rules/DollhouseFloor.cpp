/*
 * Works out where along one floor somebody can stand or walk, from the stretches of its rooms and
 * whether those rooms are open. MeasureRooms has to run before the queries, because they read the
 * stretches it fills in and, through them, the ends of the floor. A floor without rooms skips the
 * measuring and answers from its own leftPos and rightPos. Which rooms are open is asked anew on
 * each call, so a room that opens later counts at once.
 */
#include "tessary/dollhouse/rules/DollhouseFloor.h"

#include <algorithm>

#include "engine/time/Random.h"
#include "tessary/dollhouse/rules/RoomModel.h"

namespace Tessary::Dollhouse {

using engine::Random;

void DollhouseFloorRoom::Fields(engine::FieldVisitor& field) {
    field("room", room);
    field("leftPos", leftPos);
    field("rightPos", rightPos);
}

void DollhouseFloor::Fields(engine::FieldVisitor& field) {
    field("bottomPos", bottomPos);
    field("rooms", rooms);
    field("customLeftRighPos", customLeftRighPos);
    field("leftPos", leftPos);
    field("rightPos", rightPos);
}

// Needs each room reference set. Authored stretches are kept, but the ends of the floor are still
// taken from them.
void DollhouseFloor::MeasureRooms() {
    if (rooms.empty()) return;
    if (!customLeftRighPos) {
        for (DollhouseFloorRoom& place : rooms) {
            const vec2 bounds = place.room->GetBounds();
            place.leftPos = bounds.x;
            place.rightPos = bounds.y;
        }
    }
    leftPos = std::ranges::min(rooms, {}, &DollhouseFloorRoom::leftPos).leftPos;
    rightPos = std::ranges::max(rooms, {}, &DollhouseFloorRoom::rightPos).rightPos;
}

bool DollhouseFloor::IsWithinBounds(float x, float offset, bool checkIfUnlocked) const {
    if (rooms.empty()) return leftPos <= x && x <= rightPos;

    for (std::size_t i = 0; i < rooms.size(); ++i) {
        const DollhouseFloorRoom& place = rooms[i];
        const bool isUnlocked = place.room->IsUnlocked();
        // The first room that holds the widened point decides, even if the next one would hold it
        // too.
        if (x + offset >= place.leftPos && x - offset <= place.rightPos)
            return isUnlocked || !checkIfUnlocked;

        const bool isInWall =
            i + 1 < rooms.size() && x + offset > place.rightPos && x - offset < rooms[i + 1].leftPos;
        if (isInWall && isUnlocked) return checkIfUnlocked;
    }
    return false;
}

RoomModel* DollhouseFloor::TryGetRoom(const engine::Bounds& animal) const {
    for (const DollhouseFloorRoom& place : rooms)
        if (place.room->IsWithinCollider(animal)) return place.room.Get();
    return nullptr;
}

RoomModel* DollhouseFloor::TryGetRoom(DollhouseRoomType roomType) const {
    for (const DollhouseFloorRoom& place : rooms)
        if (place.room->RoomType() == roomType) return place.room.Get();
    return nullptr;
}

std::vector<const DollhouseFloorRoom*> DollhouseFloor::GetUnlockedRooms() const {
    std::vector<const DollhouseFloorRoom*> open;
    for (const DollhouseFloorRoom& place : rooms)
        if (place.room->IsUnlocked()) open.push_back(&place);
    return open;
}

const DollhouseFloorRoom* DollhouseFloor::Find(const RoomModel& room) const {
    const auto found =
        std::ranges::find_if(rooms, [&](const DollhouseFloorRoom& place) { return place.room == &room; });
    return found == rooms.end() ? nullptr : &*found;
}

float DollhouseFloor::GetClampedPosX(const RoomModel& room, float x) const {
    const DollhouseFloorRoom* place = Find(room);
    // std::clamp needs the left end not to be greater than the right one.
    return place ? std::clamp(x, place->leftPos, place->rightPos) : std::clamp(x, leftPos, rightPos);
}

bool DollhouseFloor::IsConnected(const DollhouseFloorRoom& room, float animalX) const {
    if (room.IsWithinBounds(animalX)) return true;
    const bool isAnimalRight = animalX > room.rightPos;
    return std::ranges::all_of(rooms, [&](const DollhouseFloorRoom& between) {
        // Only rooms wholly between the two count, so neither the target nor the room around the
        // animal does. With rooms at 0 to 4, 5 to 9 and 10 to 14 and an animal at 12, the first is
        // connected only if the middle one is open.
        const bool isBetween = isAnimalRight ? between.leftPos > room.rightPos && between.rightPos < animalX
                                             : between.rightPos < room.leftPos && between.leftPos > animalX;
        return !isBetween || between.room->IsUnlocked();
    });
}

vec3 DollhouseFloor::GetRandomPosition(float z) const {
    if (rooms.empty()) return {Random::Float(leftPos, rightPos), bottomPos, z};
    const auto open = GetUnlockedRooms();
    // Picks the room first and the place second, so a narrow room is as likely as a wide one.
    const DollhouseFloorRoom& place = *Random::Pick(open);
    return {Random::Float(place.leftPos, place.rightPos), bottomPos, z};
}

vec3 DollhouseFloor::GetRandomPositionInRoom(const RoomModel& room, float z) const {
    const DollhouseFloorRoom* place = Find(room);
    return place ? vec3(Random::Float(place->leftPos, place->rightPos), bottomPos, z) : GetRandomPosition(z);
}

vec3 DollhouseFloor::GetRandomPosition(float x, float z) const {
    if (rooms.empty()) return GetRandomPosition(z);
    // A slide may have carried it beyond the last wall.
    x = std::clamp(x, leftPos, rightPos);
    // The range starts as the point itself and grows by each open room that can be reached. From
    // 6, with open rooms at 0 to 4 and 5 to 9 and a locked one at 10 to 14, it becomes 0 to 9,
    // walls included. If no room can be reached, the animal stays at x.
    float min = x;
    float max = x;
    for (const DollhouseFloorRoom* place : GetUnlockedRooms()) {
        if (!IsConnected(*place, x)) continue;
        min = std::min(min, place->leftPos);
        max = std::max(max, place->rightPos);
    }
    return {Random::Float(min, max), bottomPos, z};
}

}
