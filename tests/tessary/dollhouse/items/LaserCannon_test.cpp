#include "tessary/dollhouse/items/ItemStage.h"
#include "tessary/dollhouse/items/laser_cannon/DollhouseLaserCannon.h"
#include "tessary/dollhouse/items/laser_cannon/DollhouseLaserCannonTarget.h"
#include "tessary/dollhouse/items/laser_cannon/LaserCannonAnimationsController.h"

namespace Tessary::Dollhouse {

class LaserCannon : public ItemStage {
protected:
    std::vector<DollhouseLaserCannonTarget*> Targets() const {
        return house->Object().FindAllInChildren<DollhouseLaserCannonTarget>();
    }

    DollhouseLaserCannon& cannon = TheOnly<DollhouseLaserCannon>();
};

TEST_F(LaserCannon, AShotInAHurryHitsOnceAndAtOnce) {
    auto& controller = cannon.Object().Get<LaserCannonAnimationsController>();
    SceneObject& there = SceneObject::Create("Target");
    int first = 0;
    int second = 0;
    for (const float moment : {0.1f, 0.5f}) {
        first = second = 0;
        controller.Shoot(there, {&there, [&] { ++first; }});
        RunFor(moment);
        EXPECT_EQ(first, 0);
        controller.Shoot(there, {&there, [&] { ++second; }});
        EXPECT_EQ(first, 1);
        RunFor(0.3f);
        EXPECT_EQ(second, 0);
        RunFor(2);
        EXPECT_EQ(first, 1);
        EXPECT_EQ(second, 1);
    }
}

TEST_F(LaserCannon, ShootsWhatTheChildTaps) {
    Use(cannon);
    RunUntil([&] { return !Targets().empty(); });
    const Ref<DollhouseLaserCannonTarget> target = *Targets().front();
    target->OnClickStart({});
    EXPECT_FALSE(target->CanClick());
    RunFor(1.2f);
    EXPECT_FALSE(target);
}

TEST_F(LaserCannon, OnlyWhatIsBeingShotOutlivesTheVisit) {
    Use(cannon);
    RunUntil([&] { return Targets().size() >= 2; });
    const Ref<DollhouseLaserCannonTarget> target = *Targets().back();
    target->OnClickStart({});
    TakeAway();
    RunFor(0.3f);
    EXPECT_THAT(Targets(), testing::ElementsAre(target.Get()));
    RunFor(1);
    EXPECT_THAT(Targets(), testing::IsEmpty());
}

}
