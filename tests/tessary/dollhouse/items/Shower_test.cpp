#include "tessary/dollhouse/items/ItemStage.h"
#include "tessary/dollhouse/items/shower/BubbleCap.h"
#include "tessary/dollhouse/items/shower/DollhouseShower.h"

namespace Tessary::Dollhouse {

class Shower : public ItemStage {
protected:
    bool WearsFoam() const { return animal->FindEffect<BubbleCap>(); }

    DollhouseShower& shower = TheOnly<DollhouseShower>();
};

TEST_F(Shower, LeavesAHatOfFoamThatGoesByItself) {
    Use(shower);
    RunUntil([&] { return !IsUsing(shower); });
    EXPECT_TRUE(WearsFoam());
    EXPECT_FALSE(shower.CanReserve(animal.Get()));
    EXPECT_TRUE(shower.CanReserve(nullptr));
    RunUntil([&] { return !WearsFoam(); }, 40);
    EXPECT_TRUE(shower.CanReserve(animal.Get()));
}

TEST_F(Shower, FoamThatMustGoWhileItGrowsNeverBegins) {
    Use(shower);
    RunFor(2);
    animal->FindEffect<BubbleCap>()->StopEffect();
    RunFor(0.5f);
    ASSERT_TRUE(WearsFoam());
    EXPECT_FALSE(animal->FindEffect<BubbleCap>()->IsBubbling());
    RunFor(1);
    EXPECT_FALSE(WearsFoam());
}

TEST_F(Shower, IsNothingForAnimalsDuringABurst) {
    Tap(shower);
    EXPECT_FALSE(shower.CanReserve(nullptr));
    Tap(shower);
    EXPECT_TRUE(shower.CanReserve(nullptr));
    Tap(shower);
    RunFor(2);
    EXPECT_TRUE(shower.CanReserve(nullptr));
}

}
