#include "engine/ui/Image.h"
#include "tessary/collection/view/CollectionStage.h"
#include "tessary/collection/view/sets/CollectionSet.h"
#include "tessary/collection/view/sets/SetsScrollView.h"

using testing::Contains;
using testing::ElementsAre;
using testing::Not;

namespace Tessary::Collection {

/// The authored sets: the first one is complete with the animals of the chests 1, 2 and 4.
class Sets : public CollectionStage {
protected:
    static constexpr std::string_view PRIZE = "Tinklets/Zizi";

    void OpenSets() {
        view.Show();
        Click("SafeArea/Tabs/SetsTab");
        RunFor(2);
    }
    SetsScrollView& Tab() { return Below("SafeArea/Sets").Get<SetsScrollView>(); }
    CollectionSet& FirstRow() { return Tab().ItemParent().Children().front()->Get<CollectionSet>(); }
    PreviewKap& PrizeKap() {
        return *FirstRow().Object().Child("Body")->FindAllInChildren<PreviewKap>().back();
    }

    static CollectionSetData FirstSet() {
        return Asset<CollectionSetDataList>::Load("collection/sets")->SetDataList().front();
    }
    /// As if so many of its animals had hatched.
    void Complete(std::size_t count) {
        for (const auto& animal : CollectionSet::GetAnimalDataList(FirstSet())) {
            if (count-- == 0) return;
            AnimalManager::Instance->IncreaseCollectedPieces(animal->FullKey(), animal->RequiredPieces);
            UnhatchedAnimalsData::RemoveUnhatchedAnimalFromList(animal->FullKey());
            view.UpdateAnimal(*animal);
        }
    }
    static bool IsUnclaimed() { return UnhatchedAnimalsData::IsAnimalUnclaimed(PRIZE); }
};

TEST_F(Sets, HoldTheAnimalsOfTheirChestsInOrder) {
    SavePlan({"Tinklets/Lumi", "Pompkins/Kuno", "", "Pompkins/Olli"});
    const auto keys = [](std::vector<int> chests) {
        std::vector<std::string> found;
        for (const auto& animal : CollectionSet::GetAnimalDataList({.rewardIndexList = std::move(chests)}))
            found.push_back(animal->FullKey());
        return found;
    };
    EXPECT_THAT(keys({4, 1, 2}), ElementsAre("Tinklets/Lumi", "Pompkins/Kuno", "Pompkins/Olli"));
    EXPECT_THAT(keys({4, 3, 1}), ElementsAre("Tinklets/Lumi", "Pompkins/Olli")) << "chest 3 completes nobody";
}

TEST_F(Sets, GiveTheirPrizeOnceAndThenSummonIt) {
    std::string events;
    view.OnHidden.Add(engine::Forever, [&] { events += "hidden "; });
    view.OnAnimalSummoned.Add(engine::Forever, [&](const std::string& key) { events += key; });
    OpenSets();
    Complete(2);
    EXPECT_FALSE(view.CanShowNotification());
    EXPECT_FALSE(PrizeKap().Button().Interactable());

    Complete(3);
    RunFor(1.5);
    EXPECT_TRUE(view.CanShowNotification());
    EXPECT_TRUE(PrizeKap().IsNewEntryNotificationShown());
    PrizeKap().Button().Click();
    EXPECT_EQ(events, "hidden ");
    EXPECT_FALSE(IsUnclaimed() || view.CanShowNotification());
    EXPECT_TRUE(UnhatchedAnimalsData::IsAnimalUnhatched(PRIZE)) << "its egg waits in the house";

    UnhatchedAnimalsData::RemoveUnhatchedAnimalFromList(std::string(PRIZE));
    OpenSets();
    PrizeKap().Button().Click();
    EXPECT_EQ(events, "hidden hidden " + std::string(PRIZE));
}

TEST_F(Sets, OpenByThemselvesWhileAPrizeWaits) {
    Complete(3);
    EXPECT_TRUE(view.CanShowNotification()) << "before anybody has seen the tab";
    view.Show();
    RunFor(2);
    EXPECT_TRUE(Tab().IsShown());
    EXPECT_TRUE(IsUnclaimed());
}

TEST_F(Sets, ShowTheirPrizeAlsoWhenTheViewClosesMeanwhile) {
    OpenSets();
    Complete(3);
    RunFor(0.3);
    EXPECT_FALSE(PrizeKap().IsNewEntryNotificationShown()) << "first the animals shine";
    view.Hide();
    EXPECT_TRUE(PrizeKap().IsNewEntryNotificationShown());
}

TEST_F(Sets, WithoutAnimalsAreNeverComplete) {
    SavePlan({});
    CollectionSetData set = FirstSet();
    set.rewardIndexList.clear();
    EXPECT_FALSE(CollectionSet::CanSetBeClaimed(set));
    EXPECT_FALSE(CollectionSet::GetLastAnimalData(set));

    CollectionSet& row = Make(R"({ "template": "collection/set" })").Get<CollectionSet>();
    row.Init(1, set, {}, {});
    EXPECT_FALSE(row.IsUnlocked() || row.CanSetBeClaimed() || IsUnclaimed());
    EXPECT_FALSE(set.rewardAnimal->IsUnlocked);
}

TEST_F(Sets, ScrolledOutOfSightAreNotDrawn) {
    OpenSets();
    CollectionSet& row = FirstRow();
    EXPECT_TRUE(row.Object().Child("Body")->IsActive());
    row.Object().SetLocalPosition(row.Object().LocalPosition() + vec3(0, 2000, 0));
    Tab().UpdateSetsVisibility();
    EXPECT_FALSE(row.Object().Child("Body")->IsActive());
}

}
