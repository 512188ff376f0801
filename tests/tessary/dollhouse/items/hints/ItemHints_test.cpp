#include "tessary/dollhouse/items/hints/ItemHintsManager.h"

#include "tessary/dollhouse/items/bathroom/DollhouseToilet.h"
#include "tessary/dollhouse/items/ItemStage.h"
#include "tessary/dollhouse/items/slide/DollhouseSlide.h"

namespace Tessary::Dollhouse {

class ItemHints : public ItemStage {
protected:
    ItemHints() {
        manager.ShowItemHints();
        RunFor(TimeForAll);
    }
    /// One comes after another.
    static constexpr double TimeForAll = 2;
    /// Without those that disappear.
    int HintsOf(const ItemModel& item) const {
        return static_cast<int>(std::ranges::count_if(manager.Object().FindAllInChildren<ItemHint>(),
                                                      [&](auto* hint) { return hint->Item() == &item; }));
    }

    ItemHintsManager& manager = *engine::Scenes::Find<ItemHintsManager>();
};

TEST_F(ItemHints, MarkWhatIsFreeForAsLongAsSomethingIsDragged) {
    auto& toilet = TheOnly<DollhouseToilet>();
    Use(toilet);
    RunFor(0.3);
    for (const ItemModel* item : house->UsableItems()) EXPECT_EQ(HintsOf(*item), item != &toilet);
    TakeAway();
    RunFor(0.3);
    EXPECT_EQ(HintsOf(toilet), 1);

    manager.HideItemHints();
    RunFor(1);
    EXPECT_EQ(manager.Object().FindInChildren<ItemHint>(), nullptr);
}

TEST_F(ItemHints, BeginNearTheFingerAndNotWithATap) {
    manager.HideItemHints();
    RunFor(1);
    manager.ShowItemHints();
    RunFor(0.2);
    EXPECT_EQ(manager.Object().FindInChildren<ItemHint>(), nullptr);
    RunFor(0.15);
    const auto first = manager.Object().FindAllInChildren<ItemHint>();
    EXPECT_GT(first.size(), 0);
    EXPECT_LT(first.size(), house->UsableItems().size() / 2);
}

/// It is free again as soon as the ride begins, and once more when it ends.
TEST_F(ItemHints, NeverMarkTheSlideTwice) {
    auto& slide = TheOnly<DollhouseSlide>();
    animal->PickUp();
    animal->TakeItem(slide);
    RunFrames(2);
    EXPECT_EQ(HintsOf(slide), 0) << "somebody is on the way";
    Use(slide);
    RunFor(0.1);
    do {
        RunFrames(2);
        ASSERT_EQ(HintsOf(slide), 1);
    } while (slide.IsSliding(*animal));
    RunFrames(2);
    EXPECT_EQ(HintsOf(slide), 1);
}

}
