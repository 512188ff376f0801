#pragma once
#include <vector>

#include "tessary/shared/world/DollhouseRoomType.h"
#include "tessary/Tessary.h"

namespace Tessary::Dollhouse {

class RoomModel;

/// A room and the stretch of its floor on which animals stand in it.
struct DollhouseFloorRoom {
    Ref<RoomModel> room;
    float leftPos = 0;
    float rightPos = 0;

    bool IsWithinBounds(float x) const { return leftPos <= x && x <= rightPos; }

    void Fields(engine::FieldVisitor& field);
};

/// A floor of the house: rooms side by side, and one line on which animals walk through those that are open.
struct DollhouseFloor {
    /// The line on which animals walk.
    float bottomPos = 0;
    /// From left to right.
    std::vector<DollhouseFloorRoom> rooms;
    /// The stretches were authored, not taken from the rooms.
    bool customLeftRighPos = false;
    float leftPos = 0;
    float rightPos = 0;

    /// Takes the stretches from the rooms.
    void MeasureRooms();

    // --- rooms -----------------------------------------------------------------------------------
    /// Within some room, widened by the offset. A wall belongs to the room on its left. With
    /// `checkIfUnlocked` only open rooms count.
    bool IsWithinBounds(float x, float offset, bool checkIfUnlocked) const;
    /// The first one that holds the animal's middle, here and below nothing if there is none.
    RoomModel* TryGetRoom(const engine::Bounds& animal) const;
    RoomModel* TryGetRoom(DollhouseRoomType roomType) const;
    std::vector<const DollhouseFloorRoom*> GetUnlockedRooms() const;
    /// Into the room's stretch; into the floor's for a room that is elsewhere.
    float GetClampedPosX(const RoomModel& room, float x) const;
    /// Whether every room between the animal and this one is open.
    bool IsConnected(const DollhouseFloorRoom& room, float animalX) const;

    // --- places to walk to -----------------------------------------------------------------------
    /// In any open room; there has to be one.
    vec3 GetRandomPosition(float z) const;
    vec3 GetRandomPositionInRoom(const RoomModel& room, float z) const;
    /// Where somebody at `x` can walk to.
    vec3 GetRandomPosition(float x, float z) const;

    void Fields(engine::FieldVisitor& field);

private:
    const DollhouseFloorRoom* Find(const RoomModel& room) const;
};

}
