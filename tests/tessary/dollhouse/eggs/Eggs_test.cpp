/*
 * Lays eggs in a house with two animals and checks that they hatch, stay in sight and in reach,
 * and keep out of the pool and off half-seen padlocks. Lay registers the animals as unhatched and
 * lets the house notice them; touch in the house stays off until the last egg is gone, while the
 * tests call the eggs' click methods directly. Positions on the screen are judged in pixels after
 * ToScreen, at several window sizes.
 */
#include "engine/physics/Collider2D.h"
#include "tessary/dollhouse/animals/Water.h"
#include "tessary/dollhouse/eggs/DollhouseEgg.h"
#include "tessary/dollhouse/HouseStage.h"
#include "tessary/dollhouse/rules/RoomModel.h"

namespace Tessary::Dollhouse {

/// Two animals live in the house when others arrive in their eggs.
class Eggs : public HouseStage {
protected:
    Eggs() { Enter(2); }

    void Lay(std::size_t count) const {
        using Collection::UnhatchedAnimalsData;
        Collection::AnimalManager& manager = *Collection::AnimalManager::Instance;
        const auto all = manager.GetAllAnimalsData();
        // The first two are taken to be those who already live here, so `count` may be at most two
        // less than the number of animals known.
        for (std::size_t i = 2; i < 2 + count; ++i) {
            const std::string key = all[i]->FullKey();
            UnhatchedAnimalsData::RemoveUnclaimedAnimalFromList(key);
            manager.UnlockAnimal(key);
            UnhatchedAnimalsData::AddUnhatchedAnimal(key);
        }
        // Called once after the loop, so the house finds all the new eggs in one look.
        house->CheckForNewThings();
    }
    /// Taps all eggs at once, as often as they answer.
    void TapAll() const {
        for (DollhouseEgg* egg : house->Object().FindAllInChildren<DollhouseEgg>()) {
            // An egg that can't take a tap now is passed over; RunUntil comes back to it.
            if (!egg->CanClick()) continue;
            egg->OnClickStart({});
            egg->OnClickEnd({});
        }
    }
};

/// The first ones have gone before the last ones appear.
TEST_F(Eggs, AllHatchHoweverQuickTheFingersAre) {
    Lay(12);
    EXPECT_FALSE(house->IsTouchEnabled());
    EXPECT_TRUE(RunUntil([this] {
        TapAll();
        return house->IsTouchEnabled();
    }));
    EXPECT_EQ(Animals().size(), 14u);
}

/// A tablet is narrow. Whoever has hatched stands before the eggs behind, which can still be tapped.
TEST_F(Eggs, AreAllSeenToTheLastOne) {
    engine::Window::Resize({1024, 768});
    RunFrames(2);
    Lay(12);
    RunFor(3);
    const auto eggs = house->Object().FindAllInChildren<DollhouseEgg>();
    ASSERT_EQ(eggs.size(), 12u);
    // An egg counts as seen when the points 0.6 to either side of its position and 1.4 above it
    // are on the screen.
    for (const DollhouseEgg* egg : eggs)
        for (const vec3 edge : {vec3(-0.6f, 0, 0), vec3(0.6f, 0, 0), vec3(0, 1.4f, 0)}) {
            const vec3 pixel = ToScreen(egg->Object().Position() + edge);
            EXPECT_TRUE(pixel.x > 0 && pixel.x < 1024 && pixel.y > 0 && pixel.y < 768) << egg->AnimalKey();
        }
    const auto tapAndWait = [&](DollhouseEgg* egg) {
        for (int tap = 0; tap < 4; ++tap) {
            egg->OnClickStart({});
            egg->OnClickEnd({});
            RunFor(0.4);
        }
    };
    // Only the eggs low in the picture hatch, so their animals stand before those that remain.
    for (DollhouseEgg* egg : eggs)
        if (egg->Object().Position().y < -6) tapAndWait(egg);
    RunFor(2);
    for (const DollhouseEgg* egg : house->Object().FindAllInChildren<DollhouseEgg>())
        for (const DollhouseAnimal* animal : Animals())
            EXPECT_FALSE(animal->Collider().Contains(egg->Object().Position() + vec3(0, 0.9f, 0)))
                << animal->AnimalKey() << " hides " << egg->AnimalKey();
}

TEST_F(Eggs, LieBesideThePoolHoweverManyThereAre) {
    constexpr vec3 HALF_A_NEST{0.7f, 0, 0};
    Lay(14);
    const Water& pool = house->Water();
    for (DollhouseEgg* egg : house->Object().FindAllInChildren<DollhouseEgg>()) {
        DollhouseAnimal& swimmer = *Animals().front();
        // The pool is asked about an animal, so one is stood at the right edge of every nest.
        swimmer.Object().SetPosition(egg->Object().Position() + HALF_A_NEST);
        EXPECT_FALSE(pool.IsInPool(swimmer)) << egg->AnimalKey();
    }
}

/// New players see their eggs before closed rooms.
TEST_F(Eggs, LieWhereNoPadlockIsCutByTheEdgeOfTheScreen) {
    // Around the middle of a room.
    constexpr vec3 LOWER_LEFT{-0.6f, -0.6f, 0};
    constexpr vec3 UPPER_RIGHT{0.6f, 1.1f, 0};
    Lay(6);
    for (const engine::ivec2 size : {engine::ivec2(1024, 768), {1280, 720}, {2160, 1080}, {2400, 1080}}) {
        engine::Window::Resize(size);
        RunFor(3);
        for (const RoomModel* room : house->UnlockedRooms()) {
            const vec3 min = ToScreen(room->GetCenterPosition() + LOWER_LEFT);
            const vec3 max = ToScreen(room->GetCenterPosition() + UPPER_RIGHT);
            // At a width of 1024, a lock from pixel 1000 to 1060 is neither and fails; one from
            // 1030 on is outside and passes.
            const bool isSeen = min.x >= 0 && max.x <= size.x && max.y <= size.y;
            const bool isOutside = max.x <= 0 || min.x >= size.x || min.y >= size.y;
            EXPECT_TRUE(isSeen || isOutside)
                << room->GetCenterPosition().x << " at " << size.x << "x" << size.y;
        }
    }
}

TEST_F(Eggs, KeepTheFingersThoughACalledAnimalLands) {
    Lay(1);
    animals->SpawnAnimalFromKap(Animals().front()->AnimalKey(), {});
    RunUntil([this] { return !animals->IsSummoningAnimal(); }, 2);
    // One egg still lies there, so the landing of another animal must not give touch back.
    EXPECT_FALSE(house->IsTouchEnabled());
}

}
