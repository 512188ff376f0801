#include "tessary/dollhouse/rules/AnimalModel.h"

#include "tessary/dollhouse/rules/PlainHouse.h"

using enum Tessary::Dollhouse::AnimalState;

namespace Tessary::Dollhouse {

/// A seat and a door in the kitchen.
class AnimalRules : public testing::Test {
protected:
    AnimalRules() {
        engine::Random::Seed(1);
        house.kitchen.items = {&seat, &door};
        house.kitchen.door = &door;
    }

    /// Stands in the kitchen and has long rested.
    std::unique_ptr<PlainAnimal> Animal(AnimalState state = Walk) {
        auto animal = std::make_unique<PlainAnimal>(house, vec3(-4, 0, 0.5f));
        animal->TargetFloor = &house.Ground();
        animal->TargetRoom = house.kitchen;
        animal->TargetPos = vec3(-3, 0, 0.5f);
        animal->SetState(state);
        return animal;
    }

    PlainHouse house;
    PlainItem seat{{-5, 1, 0}};
    PlainItem door{{-3, 0, 1}, true};
};

TEST_F(AnimalRules, AWalkerJumpsOntoWhatItMeetsAndWalksIntoADoor) {
    auto guest = Animal();
    ASSERT_TRUE(guest->MeetItem(seat, true));
    EXPECT_TRUE(guest->CanInteract());
    guest->Step();
    EXPECT_EQ(guest->CurrentState(), Jump);
    guest->Step();
    EXPECT_EQ(guest->CurrentState(), InteractWithItem);
    EXPECT_EQ(guest->position, seat.place);

    auto leaving = Animal();
    ASSERT_TRUE(leaving->MeetItem(door, true));
    leaving->Step();
    EXPECT_EQ(leaving->CurrentState(), InteractWithItem);
}

TEST_F(AnimalRules, EachStateNoticesItsOwnThings) {
    struct Case {
        AnimalState state;
        bool hasBegun;
        bool isDoor;
        bool takes;
    };
    for (const Case& meeting : {
             Case{Walk, true, false, true},
             {Walk, false, false, false},
             {Walk, true, true, false},  // it is still tired of doors
             {WalkOnGround, true, false, true},
             {Idle, true, false, false},
             {Idle, false, false, true},
             {Idle, false, true, true},
             {Happy, false, false, false},
             {Drag, true, false, false},
         }) {
        PlainItem thing({-4, 0, 0}, meeting.isDoor);
        house.kitchen.items = {&thing};
        auto animal = Animal(Idle);
        animal->RestartCooldowns();
        EXPECT_FALSE(animal->MeetItem(thing, meeting.hasBegun)) << "not so soon";
        for (int second = 0; second < 10; ++second) animal->Step();
        animal->SetState(meeting.state);
        EXPECT_EQ(animal->MeetItem(thing, meeting.hasBegun), meeting.takes)
            << static_cast<int>(meeting.state) << meeting.hasBegun << meeting.isDoor;
    }
}

TEST_F(AnimalRules, NobodyReachesIntoALockedRoom) {
    auto animal = Animal();
    house.kitchen.isUnlocked = false;
    EXPECT_FALSE(animal->MeetItem(seat, true));
}

TEST_F(AnimalRules, OneItemIsForOneAnimal) {
    auto first = Animal(), second = Animal();
    EXPECT_TRUE(first->MeetItem(seat, true));
    EXPECT_FALSE(second->MeetItem(seat, true));
    EXPECT_FALSE(first->MeetItem(door, true)) << "it has a goal";
    EXPECT_FALSE(seat.CanShowHint());

    seat.SetAsInteracting(*first);
    second->SetState(Drag);
    second->HoverOver(&seat);
    EXPECT_EQ(second->TargetItem(), nullptr);
    seat.EndInteraction();
    second->HoverOver(&seat);
    EXPECT_EQ(second->TargetItem(), &seat);
    EXPECT_FALSE(first->MeetItem(seat, true)) << "the child's hand comes first";
}

TEST_F(AnimalRules, WhateverEndsTheWayGivesTheItemBack) {
    const std::pair<const char*, void (*)(std::unique_ptr<PlainAnimal>&)> ends[]{
        {"picked up", [](auto& animal) { animal->PickUp(); }},
        {"given up", [](auto& animal) { animal->GiveUpItem(); }},
        {"gone", [](auto& animal) { animal.reset(); }},
    };
    for (const auto& [name, end] : ends) {
        for (const bool hasArrived : {false, true}) {
            auto animal = Animal();
            ASSERT_TRUE(animal->MeetItem(seat, true)) << name;
            if (hasArrived) seat.SetAsInteracting(*animal);
            end(animal);
            EXPECT_TRUE(seat.CanReserve(nullptr)) << name << hasArrived;
        }
    }
}

TEST_F(AnimalRules, TheDroppedAnimalTakesTheSeatAndTheOtherOneComesDownAgain) {
    auto walker = Animal();
    walker->MeetItem(seat, true);
    walker->Step();

    auto dropped = Animal(Drag);
    dropped->PickUp();
    dropped->HoverOver(&seat);
    dropped->CancelDrag(true);
    EXPECT_EQ(dropped->CurrentState(), Jump);
    EXPECT_TRUE(dropped->CanInteract());
    EXPECT_EQ(walker->TargetItem(), nullptr);

    walker->Step();
    EXPECT_EQ(walker->CurrentState(), Fall);
    walker->Step();
    EXPECT_EQ(walker->CurrentState(), Idle);
    EXPECT_EQ(walker->position.y, 0);
    EXPECT_EQ(walker->TargetRoom, &house.kitchen);
}

TEST_F(AnimalRules, AReleaseLeadsToTheItemTheRoomTheGroundOrIntoTheAir) {
    struct Case {
        const char* where;
        vec2 position;
        float speed;
        bool tryPlace;
        AnimalState state;
        vec3 jumpPos;
    };
    for (const Case& release : {
             Case{"over the seat", {-5, 0.6f}, 9, true, Jump, seat.place},
             {"over the seat, taken away", {-5, 0.6f}, 9, false, Jump, seat.place},
             {"in a room", {0, 1}, 9, true, Fall, {0, 0, 0.5f}},
             {"in a room, taken away", {0, 1}, 0, false, Thrown, {}},
             {"in a locked room", {4, 1}, 0, true, Thrown, {}},
             {"high beside the house", {9, 4}, 0, true, Thrown, {}},
             {"low before the house", {3, -1}, 2, true, Fall, {3, -4.6f, 0}},
             {"on the ground", {3, -6}, 2, true, Fall, {3, -6, -1.4f}},
             {"on the ground, with a swing", {3, -6}, 2.1f, true, Thrown, {}},
         }) {
        auto animal = Animal(Drag);
        animal->PickUp();
        animal->position = vec3(release.position, 0);
        animal->Velocity = {release.speed, 0, 0};
        animal->HoverOver(house.TryGetTargetItem(animal->Body()));
        animal->CancelDrag(release.tryPlace);
        EXPECT_EQ(animal->CurrentState(), release.state) << release.where;
        EXPECT_TRUE(engine::AreSame(animal->TargetJumpPos.value_or(vec3()), release.jumpPos))
            << release.where;
    }
}

TEST_F(AnimalRules, AfterAnItemItStaysInTheRoomOrComesDownOutside) {
    for (const bool jumpOut : {false, true}) {
        auto inside = Animal(InteractWithItem);
        inside->position = {-6.4f, 1, 0};
        EXPECT_EQ(inside->SetNextState(jumpOut), jumpOut ? Jump : Walk);
        const vec3 next = (jumpOut ? inside->TargetJumpPos : inside->TargetPos).value();
        EXPECT_GE(next.x, -6.5f) << "not through the wall";
        EXPECT_EQ(next.y, 0);

        auto outside = Animal(InteractWithItem);
        outside->position = {9, 1, 0};
        EXPECT_EQ(outside->SetNextState(jumpOut), jumpOut ? Jump : Fall);
        EXPECT_EQ(outside->TargetJumpPos, vec3(9, -4.6f, 0));
        EXPECT_FALSE(outside->TargetFloor || outside->TargetRoom);
    }
}

TEST_F(AnimalRules, ALandingLeadsOnByWhereItIs) {
    auto bather = Animal(Drag);
    bather->PickUp();
    bather->position = {5, -6, 0};
    bather->CancelDrag(true);
    bather->isInPool = true;
    bather->Step();
    bather->Step();
    EXPECT_EQ(bather->CurrentState(), InsidePool);

    auto leaving = Animal(InsidePool);
    leaving->position = {5, -6, 0};
    leaving->SetState(leaving->SetNextState(true, vec3(6, -6, 0)));
    leaving->Step();
    leaving->Step();
    EXPECT_EQ(leaving->CurrentState(), WalkOnGround);
    EXPECT_TRUE(leaving->TargetPos);
}

TEST_F(AnimalRules, OnlyWhoStandsCanBeHappyAndOnlyWhoIsThereCanBePickedUp) {
    for (const AnimalState state :
         {Jump, Fall, Thrown, Drag, Spawn, InteractWithItem, InsideDoor, InsidePool})
        EXPECT_FALSE(Animal(state)->TrySetState(Happy)) << static_cast<int>(state);
    EXPECT_TRUE(Animal(Walk)->TrySetState(Happy));
    EXPECT_FALSE(Animal(Spawn)->CanEnterState(Drag));
}

TEST_F(AnimalRules, AWalkerFindsAnIdlerInItsWay) {
    auto walker = Animal(), idler = Animal(Idle);
    idler->position = {-3.5f, 0, 0};
    EXPECT_TRUE(walker->IsWayBlockedBy(*idler)) << "0.5 away, and both are 0.3 wide to each side";
    idler->position = {-3.7f, 0, 0};
    EXPECT_FALSE(walker->IsWayBlockedBy(*idler));
    idler->position = {-3, 0, 0};
    idler->SetState(Happy);
    EXPECT_FALSE(walker->IsWayBlockedBy(*idler));
}

}
