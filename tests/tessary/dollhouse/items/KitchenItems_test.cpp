#include "engine/animation/SkeletonRenderer.h"
#include "tessary/dollhouse/items/ItemStage.h"
#include "tessary/dollhouse/items/kitchen/DollhouseFridge.h"
#include "tessary/dollhouse/items/kitchen/DollhouseToaster.h"
#include "tessary/dollhouse/items/kitchen/FridgeAnimatorController.h"
#include "tessary/dollhouse/items/kitchen/ToasterFood.h"

namespace Tessary::Dollhouse {

class Fridge : public ItemStage {
protected:
    DollhouseFridge& fridge = TheOnly<DollhouseFridge>();
    FridgeAnimatorController& door = fridge.Object().Get<FridgeAnimatorController>();
};

TEST_F(Fridge, EveryTapMovesItsDoorHoweverQuicklyTheyCome) {
    Tap(fridge);
    Tap(fridge);
    EXPECT_TRUE(door.IsFridgeBeingClosed());
    Tap(fridge);
    EXPECT_TRUE(door.IsFridgeBeingOpened());
    EXPECT_FALSE(door.IsFridgeBeingClosed());
    RunFor(1);
    EXPECT_TRUE(door.IsFridgeOpen());
    Tap(fridge);
    RunFor(1);
    EXPECT_TRUE(door.IsFridgeClosed());
    EXPECT_FALSE(fridge.IsFreezing());
}

TEST_F(Fridge, OpensForATapAfterItsGuestWasTakenAwayFromTheDoor) {
    Use(fridge);
    RunFor(0.1f);
    ASSERT_TRUE(door.IsFridgeBeingOpened());
    TakeAway();
    EXPECT_TRUE(door.IsFridgeClosed());
    Tap(fridge);
    EXPECT_TRUE(door.IsFridgeBeingOpened());
}

TEST_F(Fridge, IsShutOrLootedByWhoFindsItFreezing) {
    bool wasShut = false;
    bool wasLooted = false;
    for (int seed = 0; seed < 20 && !(wasShut && wasLooted); ++seed) {
        engine::Random::Seed(seed);
        Tap(fridge);
        RunFor(1);
        ASSERT_TRUE(fridge.IsFreezing());
        Use(fridge);
        EXPECT_FALSE(fridge.CanClick());
        RunFor(0.5f);
        EXPECT_FALSE(fridge.IsFreezing());
        (door.IsFridgeOpen() ? wasLooted : wasShut) = true;
        TakeAway();
    }
    EXPECT_TRUE(wasShut);
    EXPECT_TRUE(wasLooted);
}

class Toaster : public ItemStage {
protected:
    DollhouseToaster& toaster = TheOnly<DollhouseToaster>();
    ToasterFood& food = TheOnly<ToasterFood>();
};

TEST_F(Toaster, ShootsItsToastIntoTheWaitingPaw) {
    Use(toaster);
    RunUntil([&] { return food.Object().IsActive(); });
    vec3 last{0};
    RunUntil([&] {
        if (food.Object().IsActive()) last = food.Object().Position();
        return !food.Object().IsActive();
    });
    auto& body = animal->SkeletonAnimation();
    const vec3 paw = body.BonePosition(body.FindBone(animal->LeftPawBone()));
    EXPECT_LT(glm::distance(vec2(last), vec2(paw)), 0.15f);
    EXPECT_TRUE(RunUntil([&] { return !IsUsing(toaster); }));
}

TEST_F(Toaster, HidesItsToastWhenNobodyIsThereToCatchIt) {
    Use(toaster);
    RunUntil([&] { return food.Object().IsActive(); });
    RunFor(0.4f);
    TakeAway();
    EXPECT_FALSE(food.Object().IsActive());
    EXPECT_FALSE(toaster.IsInteracting());
}

}
