#include "tessary/dollhouse/items/ItemStage.h"
#include "tessary/dollhouse/items/paint_cannon/DollhousePaintCannon.h"
#include "tessary/dollhouse/items/paint_cannon/PaintBall.h"

namespace Tessary::Dollhouse {

class PaintCannon : public ItemStage {
protected:
    std::vector<PaintBall*> Balls() const { return house->Object().FindAllInChildren<PaintBall>(); }

    DollhousePaintCannon& cannon = TheOnly<DollhousePaintCannon>();
};

TEST_F(PaintCannon, PaintThatFliesLandsWhoeverHasGone) {
    Use(cannon);
    RunUntil([&] { return !Balls().empty(); });
    TakeAway();
    const Ref<PaintBall> ball = *Balls().front();
    RunFor(1);
    ASSERT_EQ(Balls().size(), 1u);
    EXPECT_TRUE(ball->IsSplat());
    RunUntil([&] { return !ball; });
}

TEST_F(PaintCannon, ShootsNoMoreOnceItsGuestWasTakenAway) {
    Use(cannon);
    // The pedal is pressed after half a second, the ball comes a little later.
    RunFor(0.65f);
    ASSERT_TRUE(Balls().empty());
    TakeAway();
    RunFor(1);
    EXPECT_TRUE(Balls().empty());
}

TEST(ShotZones, HitOnlyWhatLiesInside) {
    // An L.
    const ZoneBounds zone{.points = {{0, 0, 0}, {2, 0, 0}, {2, 1, 0}, {1, 1, 0}, {1, 2, 0}, {0, 2, 0}}};
    EXPECT_TRUE(zone.CheckPointWithinBounds({0.5f, 1.5f, 0}));
    EXPECT_TRUE(zone.CheckPointWithinBounds({1.5f, 0.5f, 0}));
    EXPECT_FALSE(zone.CheckPointWithinBounds({1.5f, 1.5f, 0}));
    for (int shot = 0; shot < 200; ++shot) {
        const vec3 point = zone.PickRandomPoint().value();
        EXPECT_FALSE(point.x > 1 && point.y > 1);
    }
    EXPECT_EQ(ZoneBounds().PickRandomPoint(), std::nullopt);
}

TEST(ShotZones, ArePickedByTheirWeights) {
    const std::vector<ZoneBounds> zones{{.weight = 3}, {.weight = 0}, {.weight = 1}};
    std::array<int, 3> hits{};
    for (int shot = 0; shot < 4000; ++shot) ++hits[PickByWeight(zones) - zones.data()];
    EXPECT_NEAR(hits[0], 3000, 150);
    EXPECT_EQ(hits[1], 0);
    EXPECT_EQ(PickByWeight(std::vector<ZoneBounds>{{.weight = 0}}), nullptr);
}

}
