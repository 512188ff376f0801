#include "tessary/dollhouse/rules/HouseModel.h"

#include "tessary/dollhouse/rules/PlainHouse.h"

using testing::AllOf;
using testing::ElementsAre;
using testing::FloatNear;
using testing::Ge;
using testing::Le;

namespace Tessary::Dollhouse {

class HousePlaces : public testing::Test {
protected:
    HousePlaces() { engine::Random::Seed(1); }
    static engine::Bounds At(float x, float y) { return {{x, y, 0}, {x, y, 0}}; }
    PlainHouse house;
};

TEST_F(HousePlaces, WhoFallsLandsOnTheNextFloorOfAnOpenRoom) {
    struct Case {
        vec2 from;
        const DollhouseFloor* floor;
        const char* why;
    };
    const DollhouseFloor* lower = &house.Ground();
    const DollhouseFloor* upper = &house.Upper();
    for (const Case& fall : {
             Case{{-5, 5}, upper, "in the attic"},
             {{-5, 2.9f}, lower, "below the attic's floor"},
             {{0, 5}, lower, "past the locked room into the hall"},
             {{-2.2f, 5}, upper, "on the wall beside the open attic"},
             {{2.2f, 5}, lower, "the wall beside the locked room carries nobody, the one below does"},
             {{4, 2}, nullptr, "before the locked cellar"},
             {{-7, 2}, nullptr, "beside the house"},
             {{0, -1}, nullptr, "below it"},
         })
        EXPECT_EQ(house.TryGetTargetFloor(vec3(fall.from, 0)), fall.floor) << fall.why;
}

TEST_F(HousePlaces, AnAnimalIsInTheOpenRoomThatHoldsItsMiddle) {
    EXPECT_EQ(house.TryGetTargetFloor(At(-5, 1)).room, &house.kitchen);
    EXPECT_EQ(house.TryGetTargetFloor(At(-5, 4)).room, &house.attic);
    EXPECT_EQ(house.TryGetTargetFloor(At(-5, 4)).floor, &house.Upper());
    EXPECT_FALSE(house.TryGetTargetFloor(At(4, 1))) << "locked";
    EXPECT_FALSE(house.TryGetTargetFloor(At(-2.2f, 1))) << "in a wall";
}

TEST_F(HousePlaces, WalksLeadThroughOpenRoomsOnly) {
    for (int i = 0; i < 100; ++i) {
        EXPECT_THAT(house.Ground().GetRandomPosition(-5, 0).x, AllOf(Ge(-6.5f), Le(2)));
        EXPECT_THAT(house.Upper().GetRandomPosition(-5, 0).x, AllOf(Ge(-6.5f), Le(-2.5f)))
            << "the store room is in the way";
        EXPECT_THAT(house.Upper().GetRandomPosition(0, 0).x, AllOf(Ge(-6.5f), Le(6.5f)))
            << "from within the store room both sides are open";
        EXPECT_THAT(house.Ground().GetRandomPosition(-9, 0).x, Ge(-6.5f)) << "a slide ends there";
    }
    EXPECT_EQ(house.Ground().GetClampedPosX(house.hall, 9), 2);
    EXPECT_EQ(house.Ground().GetClampedPosX(house.attic, 9), 6.5f) << "it is on another floor";
}

TEST_F(HousePlaces, DoorsLeadToOtherFloorsAsLongAsTheyAreFree) {
    PlainItem kitchenDoor({-5, 0, 0}, true), atticDoor({-5, 3, 0}, true), storeDoor({0, 3, 0}, true);
    house.kitchen.door = &kitchenDoor;
    house.attic.door = &atticDoor;
    house.store.door = &storeDoor;
    EXPECT_EQ(house.TryGetOtherFloorDoor(house.Ground()).door, &atticDoor) << "the other one is locked";
    EXPECT_EQ(house.TryGetFloorDoor(house.Ground()).room, &house.kitchen);

    PlainAnimal animal(house, {-5, 3, 0});
    animal.TakeItem(atticDoor);
    EXPECT_FALSE(house.TryGetOtherFloorDoor(house.Ground()));
}

TEST_F(HousePlaces, EachHeightOfTheGroundHasOneDepth) {
    struct Case {
        float y, z;
    };
    for (const Case& place : {Case{-9, -3}, {-7.6f, -3}, {-6.1f, -1.5f}, {-4.6f, 0}, {-1, 0}, {2, 0}})
        EXPECT_FLOAT_EQ(house.GetZFromY(place.y), place.z) << place.y;

    EXPECT_EQ(house.GetFixedPositionOnTheGround({1, -1, -2}), vec3(1, -4.6f, 0))
        << "between ground and house";
    EXPECT_EQ(house.GetFixedPositionOnTheGround({1, 2, -2}), vec3(1, 2, 0)) << "in the house";
    EXPECT_EQ(house.GetGroundBelow({1, 2, -2}), vec3(1, -4.6f, 0));

    EXPECT_FLOAT_EQ(house.GetYPosOnGround({0, 0, -1.5f}), -6.1f);
    EXPECT_FLOAT_EQ(house.GetYPosOnGround({0, -7, -1.5f}), -7) << "who is in the ground stays there";
}

TEST_F(HousePlaces, NobodyIsPutAmongTheEggsOrIntoThePool) {
    house.SetProhibitedBounds(engine::Rectangle{{-11, -8}, {16, 8}});
    for (int i = 0; i < 100; ++i) {
        const auto point = house.TryGetRandomPointOnGround();
        if (!point) continue;
        EXPECT_GT(point->x, 5);
        EXPECT_THAT(point->z, FloatNear(house.GetZFromY(point->y), 0.3f));
    }
    house.SetProhibitedBounds(engine::Rectangle{{-20, -8}, {40, 8}});
    EXPECT_FALSE(house.TryGetRandomPointOnGround());
}

TEST_F(HousePlaces, AnimalsLookBiggerInFrontAndSmallerDeepInside) {
    struct Case {
        float z, scale;
    };
    for (const Case& depth :
         {Case{-9, 1.4f}, {-3, 1.4f}, {-1.5f, 1.2f}, {0, 1}, {0.5f, 1}, {1, 0.9f}, {9, 0.8f}})
        EXPECT_FLOAT_EQ(house.GetScaleMultiplier(depth.z), depth.scale) << depth.z;
}

TEST_F(HousePlaces, ItemsOfOpenRoomsComeBeforeThoseOutside) {
    PlainItem stove({-5, 1, 0}), chest({4, 1, 0}), seat({-5, 1, 0});
    house.kitchen.items = {&stove};
    house.cellar.items = {&chest};
    house.itemsOutside = {&seat};
    EXPECT_THAT(house.UsableItems(), ElementsAre(&stove, &seat));
    EXPECT_EQ(house.TryGetTargetItem(At(-5.2f, 1.2f)), &stove);
    EXPECT_EQ(house.TryGetTargetItem(At(4, 1)), nullptr) << "locked";
}

}
