#pragma once
#include <gmock/gmock.h>

#include "engine/time/Random.h"
#include "tessary/dollhouse/rules/AnimalModel.h"
#include "tessary/dollhouse/rules/HouseModel.h"
#include "tessary/dollhouse/rules/ItemModel.h"
#include "tessary/dollhouse/rules/RoomModel.h"

namespace Tessary::Dollhouse {

/// An item without a picture, which holds whoever is so near.
class PlainItem : public engine::Referable, public ItemModel {
public:
    explicit PlainItem(vec3 place, bool isDoor = false) : place(place), isDoor(isDoor) {}

    vec3 GetAnimalJumpPosition(const AnimalModel*) const override { return place; }
    bool IsOverlapingAnimal(const engine::Bounds& animal) const override {
        const vec3 way = animal.Centre() - place;
        return std::abs(way.x) < 0.5f && std::abs(way.y) < 0.5f;
    }
    bool IsDoor() const override { return isDoor; }

    vec3 place;
    bool isDoor;
};

/// A room of 4 by 3 units.
class PlainRoom : public engine::Referable, public RoomModel {
public:
    PlainRoom(vec2 corner, bool isUnlocked) : corner(corner), isUnlocked(isUnlocked) {}

    DollhouseRoomType RoomType() const override { return type; }
    bool IsUnlocked() const override { return isUnlocked; }
    int TargetAnimalCount() const override { return 4; }
    vec3 GetCenterPosition() const override { return {corner + vec2(2, 1.5f), 0}; }
    vec2 GetBounds() const override { return {corner.x, corner.x + 4}; }
    bool IsWithinCollider(const engine::Bounds& bounds) const override {
        return engine::Rectangle{corner, {4, 3}}.Contains(vec2(bounds.Centre()));
    }
    std::vector<ItemModel*> Items() const override { return items; }
    ItemModel* Door() const override { return door; }

    vec2 corner;
    bool isUnlocked;
    DollhouseRoomType type = DollhouseRoomType::ColorRoom;
    std::vector<ItemModel*> items;
    ItemModel* door = nullptr;
};

/// Two floors of three rooms on the garden's ground. The walls between rooms are half a unit thick.
///
///     3  [  attic  ] [ locked  ] [ nursery ]
///     0  [ kitchen ] [  hall   ] [ locked  ]
///       -6.5     -2.5 -2      2 2.5      6.5
class PlainHouse : public HouseModel {
public:
    PlainHouse() {
        floors = {{.bottomPos = 0, .rooms = {{kitchen}, {hall}, {cellar}}},
                  {.bottomPos = 3, .rooms = {{attic}, {store}, {nursery}}}};
        MeasureRooms();
        groundBottomPos = -7.6f;
        groundNearZPos = -3;
        groundTopPos = -4.6f;
        xAnimalBounds = {-10, 10};
        groundMesh = Asset<engine::NavigationMesh>::Load("garden");
        animalZPosInHouse = 0.5f;
        animalZPosInHouseMax = 1.5f;
        scaleMultiplierMinMax = {1, 1.4f};
        scaleMultiplierInsideMax = 0.8f;
    }
    const DollhouseFloor& Ground() const { return floors[0]; }
    const DollhouseFloor& Upper() const { return floors[1]; }

    PlainRoom kitchen{{-6.5f, 0}, true}, hall{{-2, 0}, true}, cellar{{2.5f, 0}, false};
    PlainRoom attic{{-6.5f, 3}, true}, store{{-2, 3}, false}, nursery{{2.5f, 3}, true};
    std::vector<ItemModel*> itemsOutside;

protected:
    vec2 CameraYBounds() const override { return {-7.7f, 8.3f}; }
    std::vector<ItemModel*> ItemsOutside() const override { return itemsOutside; }
};

/// Does nothing. The two states in which an animal stands and looks about are of one class, as in the game.
template <AnimalState>
struct PlainState : IState {
    void Enter() override {}
    void Execute() override {}
    void Exit() override {}
};

/// An animal without a picture, 0.6 units wide and 1 high. Jumps and falls take no time.
class PlainAnimal : public engine::Referable, public AnimalModel {
public:
    PlainAnimal(const HouseModel& house, vec3 position) : position(position), house(house) {
        animalKey = "Pompkins/Bo";
        SetStates(MakeStates(std::make_index_sequence<AnimalStateCount>()));
        SetState(AnimalState::Idle);
    }

    const HouseModel& House() const override { return house; }
    vec3 Position() const override { return position; }
    engine::Bounds Body() const override {
        return {position - vec3(0.3f, 0, 0), position + vec3(0.3f, 1, 0)};
    }
    bool IsInPool() const override { return isInPool; }

    /// A frame, and whatever way it has begun.
    void Step() {
        UpdateState(1);
        if (CurrentState() != AnimalState::Jump && CurrentState() != AnimalState::Fall) return;
        position = TargetJumpPos.value_or(position);
        TargetJumpPos.reset();
    }
    using AnimalModel::RestartCooldowns;
    using AnimalModel::StartCooldowns;

    vec3 position;
    bool isInPool = false;

private:
    template <std::size_t... Index>
    static States MakeStates(std::index_sequence<Index...>) {
        return {Make<static_cast<AnimalState>(Index)>()...};
    }
    template <AnimalState State>
    static std::unique_ptr<IState> Make() {
        return std::make_unique<PlainState<State == AnimalState::Happy ? AnimalState::Idle : State>>();
    }

    const HouseModel& house;
};

}
