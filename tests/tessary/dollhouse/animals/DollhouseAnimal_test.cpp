/*
 * Puts one animal through being held, dropped, thrown, interrupted and sent through a door, and
 * checks what state, place and scale it is left with. The fixture keeps the finger's last point in
 * world coordinates; PickUp sets it at the middle of the body, Carry moves it frame by frame and
 * LetGo ends the drag where Carry left off, so the three belong in that order. Tests either call
 * them or set a state directly, then run frames until the animal stands or a time limit passes.
 */
#include "tessary/dollhouse/animals/DollhouseAnimal.h"

#include "engine/drawing/SortingGroup.h"
#include "engine/physics/Collider2D.h"
#include "tessary/collection/animals/AnimalWaterMask.h"
#include "tessary/dollhouse/animals/TemporaryAnimalEffect.h"
#include "tessary/dollhouse/HouseStage.h"
#include "tessary/dollhouse/items/DollhouseItemBase.h"
#include "tessary/dollhouse/items/pool/DollhousePool.h"
#include "tessary/dollhouse/items/pool/DollhousePoolArea.h"
#include "tessary/dollhouse/items/pool/DollhousePoolSeat.h"
#include "tessary/dollhouse/rules/RoomModel.h"

using enum Tessary::Dollhouse::AnimalState;

namespace Tessary::Dollhouse {

/// One animal, and a finger that can hold it.
class AnimalInTheHouse : public HouseStage {
protected:
    void SetUp() override {
        Enter(1);
        animal = Animals().front();
    }

    /// By the middle of its body.
    void PickUp() {
        ASSERT_TRUE(animal->CanDrag());
        finger = animal->Body().Centre();
        animal->OnDragStart(ToScreen(finger));
    }
    /// The world moves below the finger when it comes near the edge of the screen.
    void Carry(vec2 to, double seconds) {
        const vec3 from = finger;
        // Sixty steps for each second: 0.3 gives 18 frames, and the ninth stands halfway. Counting
        // from 1 makes the last step land exactly on the target, with z at 0.
        const int frames = static_cast<int>(seconds * 60);
        for (int i = 1; i <= frames; ++i) {
            finger = engine::Mix(from, vec3(to, 0), static_cast<float>(i) / static_cast<float>(frames));
            animal->OnDragContinue(ToScreen(finger), engine::TouchPhase::Moved);
            RunFrames(1);
        }
    }
    void LetGo() { animal->OnDragEnd(ToScreen(finger)); }
    // Eighteen frames of travel and 24 at the same point, so the finger has no speed left when it
    // lets go. The landing is left to the caller to wait for.
    void DropAt(vec2 place) {
        PickUp();
        Carry(place, 0.3);
        // Until it hangs still.
        Carry(place, 0.4);
        LetGo();
    }

    // Leans on the order of the enum: a state placed before WalkOnGround counts as standing too.
    bool IsStanding() const { return animal->CurrentState() <= WalkOnGround; }
    RoomModel& Room(DollhouseRoomType type) const { return *house->TryGetRoom(type); }
    float MiddleOf(const RoomModel& room) const { return (room.GetBounds().x + room.GetBounds().y) / 2; }

    Ref<DollhouseAnimal> animal;
    vec3 finger{0};
};

TEST_F(AnimalInTheHouse, HangsFromTheFingerWithoutLag) {
    PickUp();
    EXPECT_EQ(animal->CurrentState(), Drag);
    for (const vec2 place : {vec2(-4, 2), vec2(3, 1), vec2(0, 4)}) {
        Carry(place, 0.2);
        const vec3 middle = animal->Body().Centre();
        EXPECT_NEAR(middle.x, place.x, 0.1f);
        EXPECT_NEAR(middle.y, place.y, 0.3f) << "it comes closer and grows";
    }
}

TEST_F(AnimalInTheHouse, LandsWhereItIsPutDown) {
    const RoomModel& home = Room(DollhouseRoomType::ColorRoom);
    const float floor = house->FloorOf(home)->bottomPos;
    DropAt({MiddleOf(home) + 0.4f, floor + 2.8f});
    EXPECT_EQ(animal->CurrentState(), Fall);
    RunFor(1);
    EXPECT_TRUE(IsStanding());
    // No tolerance: landing has to set the floor's height itself, not stop close to it.
    EXPECT_EQ(animal->Position().y, floor);
    EXPECT_EQ(animal->TargetRoom, &home);

    // Outside the rooms the depth follows from the height, so z is checked against y, and the room
    // of the first landing must be forgotten.
    DropAt({-6, -6});
    RunUntil([this] { return IsStanding(); }, 1);
    EXPECT_TRUE(house->IsOnTheGround(animal->Position()));
    EXPECT_NEAR(animal->Position().z, house->GetZFromY(animal->Position().y), 1e-3f);
    EXPECT_FALSE(animal->TargetRoom);
}

TEST_F(AnimalInTheHouse, FliesWhenItIsThrownAndAlwaysComesDown) {
    for (const vec2 way : {vec2(5, 2), vec2(-5, 0), vec2(3, -3), vec2(0, 5), vec2(-9, 9)}) {
        PickUp();
        Carry({0, 1}, 0.3);
        Carry(way, 0.25);
        // The drag ends while the finger is still on its way, without the pause that DropAt makes,
        // so the speed turns into a throw.
        animal->OnDragCanceled(ToScreen(finger));
        if (animal->CurrentState() == Jump) continue;  // onto what lay below it
        EXPECT_EQ(animal->CurrentState(), Thrown);
        EXPECT_TRUE(RunUntil([this] { return animal->CurrentState() != Thrown; }, 5))
            << way.x << " " << way.y;
        EXPECT_TRUE(animal->TargetFloor || house->IsOnTheGround(animal->Position()));
        // After a flight the next round waits for it to stand; after a jump it is picked up
        // without waiting.
        RunUntil([this] { return IsStanding(); }, 30);
    }
}

/// Children pick animals up at every moment, and nothing of that moment may stay with them.
TEST_F(AnimalInTheHouse, CanBePickedUpAtAnyMoment) {
    const RoomModel& home = Room(DollhouseRoomType::ColorRoom);
    auto* const door = dynamic_cast<DollhouseItemBase*>(home.Door());
    ASSERT_TRUE(door);
    DollhousePool& pool = house->PoolArea().Pool();

    struct Moment {
        const char* name;
        std::function<void()> begin;
        double length;
    };
    const std::vector<Moment> moments{
        {"walks", [&] { animal->SetState(Walk); }, 1},
        {"is happy", [&] { animal->SetState(Happy); }, 1},
        {"goes through a door",
         [&] {
             animal->TakeItem(*door);
             animal->SetState(InteractWithItem);
         },
         4},
        {"jumps down",
         [&] {
             animal->TargetJumpPos = animal->Position() + vec3(1, 0, 0);
             animal->SetState(Jump);
         },
         1.2},
        {"bathes", [&] { DropAt(vec2(pool.Object().Position())); }, 4},
        {"has just left the pool",
         [&] {
             // The mask is put on and the pool left in the same moment, so the pick-up comes while
             // the mask may still be on the body.
             pool.AddWaterMask(*animal);
             pool.ExitPool(*animal);
         },
         0.1},
        {"flies",
         [&] {
             PickUp();
             Carry({4, 5}, 0.1);
             animal->OnDragCanceled({});
         },
         2},
    };
    for (const Moment& moment : moments) {
        // Steps of 0.29 s: a length of 1 gives tries at 0, 0.29, 0.58 and 0.87, one of 0.1 only
        // the try at 0.
        for (double time = 0; time < moment.length; time += 0.29) {
            SCOPED_TRACE(std::string(moment.name) + " for " + std::to_string(time));
            DropAt({MiddleOf(home), house->FloorOf(home)->bottomPos + 1});
            ASSERT_TRUE(RunUntil([this] { return IsStanding(); }, 30));
            moment.begin();
            RunFor(time);
            // Hidden behind a door it can't be touched.
            if (animal->ScaleMultiplier < 0.1f) continue;

            PickUp();
            // No frame has run since the touch, so the drag's start itself has to free the door,
            // clear the targets and undo parent, scale and turn.
            EXPECT_EQ(animal->CurrentState(), Drag);
            EXPECT_TRUE(door->CanReserve(nullptr));
            EXPECT_FALSE(animal->TargetJumpPos || animal->TargetFloor || animal->TargetRoom);
            EXPECT_EQ(animal->Object().Parent(), &animals->Object());
            EXPECT_TRUE(animal->Object().Get<engine::SortingGroup>().IsEnabled());
            EXPECT_EQ(animal->ScaleMultiplier, 1);
            EXPECT_EQ(animal->Object().LocalAngles(), vec3(0));
            EXPECT_FALSE(animal->FindEffect<Collection::AnimalWaterMask>());
            Carry(vec2(finger) + vec2(0, 0.5f), 0.5);
            LetGo();
        }
    }
}

TEST_F(AnimalInTheHouse, AForgottenFingerLetsItGo) {
    PickUp();
    Carry({-5, 1}, 0.2);
    // Neither a move nor an end is reported for these two seconds; the animal has to leave the
    // drag by itself.
    RunFor(2);
    EXPECT_NE(animal->CurrentState(), Drag);
}

TEST_F(AnimalInTheHouse, IsAsBigAsBeforeWhenItsItemIsTakenOnTheWay) {
    const auto items = house->UsableItems();
    const auto small = std::ranges::find_if(items, [](const ItemModel* item) {
        return static_cast<const DollhouseItemBase*>(item)->AnimalScaleAtJumpPos() < 1;
    });
    ASSERT_NE(small, items.end());
    animal->TakeItem(**small);
    animal->TargetJumpPos = (*small)->GetAnimalJumpPosition(animal.Get());
    animal->SetState(Jump);
    // The item is given up once shrinking has begun, in the middle of the jump, so the scale has
    // to grow back without it.
    RunUntil([this] { return animal->ScaleMultiplier < 1; }, 5);
    animal->GiveUpItem();
    RunUntil([this] { return IsStanding(); }, 5);
    EXPECT_EQ(animal->OldState(), Fall) << "it can't stay where the item is";
    RunFor(0.3);
    EXPECT_EQ(animal->ScaleMultiplier, 1);
    EXPECT_TRUE(!animal->TargetFloor || animal->Position().y == animal->TargetFloor->bottomPos);
}

TEST_F(AnimalInTheHouse, ComesOutOfAnotherDoorWithoutWhatItWore) {
    const RoomModel& home = Room(DollhouseRoomType::ColorRoom);
    DropAt({MiddleOf(home), house->FloorOf(home)->bottomPos + 1});
    RunUntil([this] { return IsStanding(); }, 30);
    for (const char* worn : {"dollhouse/items/bubble-cap", "dollhouse/items/head-plant"}) {
        auto& effect = engine::Instantiate(engine::Templates::Load(worn)).Get<TemporaryAnimalEffect>();
        effect.FollowAnimal(animal->Object(), animal->SkeletonAnimation(), animal->HeadTopBone());
        effect.PlayEffect();
        // Longer than all the waits below together (10, 21 and 10 s at most), so the effects can't
        // vanish because their time is up.
        effect.SetDestroyTimer(100);
    }

    animal->TakeItem(*home.Door());
    animal->SetState(InteractWithItem);
    RunUntil([this] { return animal->CurrentState() == InsideDoor; }, 10);
    EXPECT_FALSE(animal->TargetRoom);
    RunFrames(1);
    EXPECT_EQ(animal->Object().LocalScale().x, 0);
    // The same state stands for going in and coming out; InsideDoor lies between, so this waits
    // for the way out.
    RunUntil([this] { return animal->CurrentState() == InteractWithItem; }, 21);
    EXPECT_FALSE(animal->FindEffect<TemporaryAnimalEffect>());
    RunUntil([this] { return IsStanding(); }, 10);
    EXPECT_NE(animal->TargetFloor, house->FloorOf(home));
    EXPECT_EQ(animal->Position().y, animal->TargetFloor->bottomPos);
    EXPECT_EQ(animal->ScaleMultiplier, 1);
}

}
