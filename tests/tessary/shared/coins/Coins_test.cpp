#include "engine/drawing/SortingGroup.h"
#include "engine/Stage.h"
#include "engine/ui/Label.h"
#include "quillory/base/saved_data/SavedData.h"
#include "tessary/shared/coins/CoinsBar.h"
#include "tessary/shared/coins/CoinsController.h"
#include "tessary/shared/coins/CoinsSpawner.h"
#include "tessary/shared/ui/UiKit.h"

namespace Tessary::Shared {
namespace {

class CoinsTest : public engine::Stage {
protected:
    CoinsTest() {
        Quillory::SavedData::Init(false);
        Quillory::SavedData::SetInt("Coins", 10);
        bar.SetState();
    }
    const std::string& Shown() const { return bar.Object().FindInChildren<engine::Label>()->GetText(); }
    static int Saved() { return Quillory::SavedData::GetInt("Coins", -1); }

    CoinsController& coins = root.Add<CoinsController>();
    CoinsBar& bar =
        engine::Instantiate(engine::Templates::Load("collection/coins-bar"), &root).Get<CoinsBar>();
};

TEST_F(CoinsTest, ACounterOfAnEarlySceneWaitsForTheBalance) {
    EXPECT_EQ(Shown(), "Not initialized!");
    coins.SetReferences(bar);
    RunFrames(2);
    coins.Initialize();
    RunFrames(2);
    EXPECT_EQ(Shown(), "10");
}

TEST_F(CoinsTest, BuysOnlyWhatCanBePaidAndSavesItAtOnce) {
    coins.Initialize();
    coins.SetReferences(bar);
    int needed = -1;
    EXPECT_FALSE(coins.TryBuy(11, needed));
    EXPECT_EQ(needed, 1);
    EXPECT_EQ(Saved(), 10);
    EXPECT_TRUE(coins.TryBuy(10, needed));
    EXPECT_EQ(needed, 0);
    EXPECT_EQ(Saved(), 0);
    EXPECT_EQ(Shown(), "10") << "the number counts down";
    RunFor(0.3);
    EXPECT_EQ(Shown(), "0");
}

TEST_F(CoinsTest, ShowsNoMoreThanFiveDigits) {
    bar.SetCount(99999, false);
    EXPECT_EQ(Shown(), "99999");
    bar.SetCount(100000, false);
    EXPECT_EQ(Shown(), "99999+");
}

class FlyingCoins : public Shared::UI::UiKit {};

TEST_F(FlyingCoins, CountOneByOneButNeverAboveWhatIsLeftAfterAPurchase) {
    auto& coins = *CoinsController::Instance;
    auto& bar = engine::Instantiate(engine::Templates::Load("collection/coins-bar"), &page).Get<CoinsBar>();
    auto& spawner = Make(R"({"CoinsSpawner": {"coinPrefab": "collection/coin"}})").Get<CoinsSpawner>();
    coins.AddCoins(10, false);
    coins.SetReferences(bar);
    spawner.SetReferences(bar);

    spawner.SpawnCoins(5, {}, 1, {}, {});
    EXPECT_EQ(coins.CurrentCount(), 15) << "they are paid before they fly";
    EXPECT_EQ(bar.Count(), 10);
    RunFor(5);
    EXPECT_EQ(bar.Count(), 15);

    spawner.SpawnCoins(5, {}, 1, {}, {});
    EXPECT_TRUE(coins.TryBuy(12));
    RunFor(5);
    EXPECT_EQ(bar.Count(), coins.CurrentCount());
}

}
}
