#pragma once
#include <optional>
#include <span>

#include "engine/navigation/NavigationMesh.h"
#include "tessary/dollhouse/rules/DollhouseFloor.h"

namespace Tessary::Dollhouse {

class ItemModel;

/// A room and the floor on which it lies; tests false when there is none.
struct RoomPlace {
    const DollhouseFloor* floor = nullptr;
    RoomModel* room = nullptr;
    explicit operator bool() const { return room; }
};
struct DoorPlace : RoomPlace {
    ItemModel* door = nullptr;
};

/// The house and the ground before it as the rules see them: where somebody can stand, and what is there.
///
/// The ground is a strip that rises as it goes back: each height on it has one depth, which is 0 where it
/// meets the house and below 0 before that.
class HouseModel {
public:
    virtual ~HouseModel() = default;

    // --- floors and rooms ------------------------------------------------------------------------
    /// From the lowest up.
    std::span<const DollhouseFloor> Floors() const { return floors; }
    const DollhouseFloor* FloorOf(const RoomModel& room) const;
    /// Floor by floor, from left to right.
    std::vector<RoomModel*> UnlockedRooms() const;
    RoomModel* TryGetRoom(DollhouseRoomType roomType) const;

    /// On which somebody who falls from here lands.
    const DollhouseFloor* TryGetTargetFloor(vec3 position) const;
    /// The open room that holds the animal's middle.
    RoomPlace TryGetTargetFloor(const engine::Bounds& animal) const;

    // --- items -----------------------------------------------------------------------------------
    /// All that animals can use now: those of open rooms, then those outside.
    std::vector<ItemModel*> UsableItems() const;
    bool IsUsable(const ItemModel& item) const;
    /// The first one under the animal.
    ItemModel* TryGetTargetItem(const engine::Bounds& animal) const;
    /// A free door on any other floor.
    DoorPlace TryGetOtherFloorDoor(const DollhouseFloor& currentFloor) const;
    DoorPlace TryGetFloorDoor(const DollhouseFloor& currentFloor) const;

    // --- the ground ------------------------------------------------------------------------------
    bool IsOnTheGround(vec3 position) const { return position.y < groundTopPos; }
    /// It is below the house, too.
    bool ShouldBePutOnTheGround(vec3 position) const;
    /// What hovers between the ground and the house goes down to the ground.
    vec3 GetFixedPositionOnTheGround(vec3 position) const;
    /// Where somebody comes down who falls past the house.
    vec3 GetGroundBelow(vec3 position) const;
    /// The depth of the ground at a height, 0 above it.
    float GetZFromY(float y) const;
    /// The height of the ground below somebody at this depth; his own when he is in it already.
    float GetYPosOnGround(vec3 position) const;
    /// Not among the eggs. Nothing when none was found in some tries.
    std::optional<vec3> TryGetRandomPointOnGround() const;
    /// Not below or before the ground and not above what the camera may show.
    vec3 GetClampedPosition(vec3 position) const;
    const engine::NavigationMesh& GroundMesh() const { return *groundMesh; }

    /// The eggs that hatch; the edge belongs to them. Nobody is put there.
    void SetProhibitedBounds(std::optional<engine::Rectangle> bounds) { prohibitedBounds = bounds; }
    bool IsInsideProhibitedBounds(vec2 position) const {
        return prohibitedBounds && prohibitedBounds->Contains(position);
    }

    // --- depths ----------------------------------------------------------------------------------
    /// Of animals outside that do not stand on the ground.
    float AnimalDefaultZPos() const { return defaultAnimalZPos; }
    /// Of animals on a floor.
    float AnimalHouseZPos() const { return animalZPosInHouse; }
    /// How big an animal looks at a depth.
    float GetScaleMultiplier(float z) const;

protected:
    /// The least and the greatest height that the camera may show.
    virtual vec2 CameraYBounds() const = 0;
    virtual std::vector<ItemModel*> ItemsOutside() const { return {}; }

    /// Once, when the rooms are in place.
    void MeasureRooms();
    void Fields(engine::FieldVisitor& field);

    std::vector<DollhouseFloor> floors;

    // The ground: the height and depth of its near edge, the height at which it meets the house.
    float groundBottomPos = -1;
    float groundNearZPos = -1;
    float groundTopPos = 0;
    vec2 xAnimalBounds{0};
    Asset<engine::NavigationMesh> groundMesh;

    float defaultAnimalZPos = 0;
    float animalZPosInHouse = 0;
    /// At the house and at the near edge of the ground.
    vec2 scaleMultiplierMinMax{1};
    /// Deep inside the house.
    float animalZPosInHouseMax = 1;
    float scaleMultiplierInsideMax = 1;

private:
    std::optional<engine::Rectangle> prohibitedBounds;
};

}
