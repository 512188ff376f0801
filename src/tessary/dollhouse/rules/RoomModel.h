#pragma once
#include <vector>

#include "engine/maths/Maths.h"
#include "tessary/shared/world/DollhouseRoomType.h"

namespace Tessary::Dollhouse {

class ItemModel;

/// A room as the rules of the house see it, without its picture.
class RoomModel {
public:
    virtual ~RoomModel() = default;

    virtual DollhouseRoomType RoomType() const = 0;
    virtual bool IsUnlocked() const = 0;
    /// How many animals live in it when the house fills.
    virtual int TargetAnimalCount() const = 0;

    /// The middle of its outline.
    virtual engine::vec3 GetCenterPosition() const = 0;
    /// The least and the greatest x at which animals stand in it.
    virtual engine::vec2 GetBounds() const = 0;
    /// Whether the middle of something lies within its outline.
    virtual bool IsWithinCollider(const engine::Bounds& bounds) const = 0;

    /// What animals can use in it.
    virtual std::vector<ItemModel*> Items() const = 0;
    /// The way to other rooms, nothing for a room without one.
    virtual ItemModel* Door() const = 0;
};

}
