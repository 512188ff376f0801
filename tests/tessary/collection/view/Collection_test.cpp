#include "engine/ui/ClippingRect.h"
#include "engine/ui/Label.h"
#include "tessary/collection/view/CollectionStage.h"
#include "tessary/shared/progress/SavedDataHelper.h"

using testing::ElementsAre;

namespace Tessary::Collection {

class Collection : public CollectionStage {};

TEST_F(Collection, StandsInItsOrderAndLetsTheNextChestsPass) {
    SavePlan({"Pompkins/Kuno;Pompkins/Kuno", "Tinklets/Lumi", "Pompkins/Olli"});
    // A place that nobody filled.
    Quillory::SavedData::SetString("RewardAnimals", "Tinklets/Lumi;Pompkins/Kuno;Pompkins/Olli;");
    RewardManager::Instance->Initialize();
    view.Show();
    // Those from the start, one that everybody has, those of the chests, and the prize of their set. The
    // second set has no animals here.
    const std::vector<std::string> usual{"Pompkins/Bo",   "Tinklets/Ding",  "Berrinos/Ruby", "Hopsels/Lola",
                                         "Hopsels/Fips",  "Berrinos/Bruno", "Tinklets/Lumi", "Pompkins/Kuno",
                                         "Pompkins/Olli", "Tinklets/Zizi"};
    EXPECT_EQ(Kaps(), usual);
    view.Hide();

    view.ClaimRewards({});
    view.SetRewardMode({});
    view.Show();
    std::vector<std::string> first = Kaps();
    first.resize(3);
    EXPECT_THAT(first, ElementsAre("Tinklets/Lumi", "Pompkins/Kuno", "Pompkins/Bo"));
    view.Hide();
    view.Show();
    EXPECT_EQ(Kaps(), usual);
}

TEST_F(Collection, ALidOpensFromBelowWithEveryPiece) {
    view.Show();
    RunFor(4);
    Ref<CollectionKap> kap = Grid().GetKap(Kaps().back());
    SceneObject& visuals = *kap->Object().Child("Visuals");
    const SceneObject& mask = *visuals.Child("Lid/Mask");
    const vec3 place = visuals.Child("Lid/Mask/Frame")->Position();
    /// Of what is left of the lid, in the units of the kap.
    const auto edge = [&](float end) { return visuals.ToLocal(mask.ToWorld(vec3(0, end, 0))).y; };

    float lowest = -100;
    for (const int pieces : {0, 1, 2, 3, 0}) {
        kap->SetProgress(pieces, 4);
        const bool isOpen = pieces > 0;
        EXPECT_EQ(mask.Get<engine::ClippingRect>().IsEnabled(), isOpen);
        EXPECT_EQ(visuals.Child("NoEgg")->IsActive(), !isOpen);
        EXPECT_EQ(visuals.Child("Lid/Mask/Egg")->IsActive(), isOpen);
        EXPECT_EQ(visuals.Child("Count")->Get<engine::Label>().GetText(), std::to_string(pieces) + "/4");
        EXPECT_NEAR(edge(mask.LocalRect().min.y), 110, 0.5f) << "the top stays shut";
        EXPECT_LT(glm::distance(visuals.Child("Lid/Mask/Frame")->Position(), place), 0.5f);
        if (!isOpen) continue;
        EXPECT_GT(edge(mask.LocalRect().Max().y), lowest + 40) << pieces;
        lowest = edge(mask.LocalRect().Max().y);
    }
}

TEST_F(Collection, CountsDefaultOpeningsOnly) {
    const auto opened = [] {
        return Quillory::SavedData::GetInt(CollectionViewController::SAVED_DATA_KEY_OPENED_COUNT, 0);
    };
    view.Show();
    view.Hide();
    view.Show();
    view.Hide();
    EXPECT_EQ(opened(), 2);
    view.ClaimRewards({});
    view.SetRewardMode({});
    view.Show();
    EXPECT_EQ(opened(), 2);
}

TEST_F(Collection, SendsAnAnimalIntoTheHouseWhenItHasClosed) {
    std::vector<std::string> summoned;
    view.OnAnimalSummoned.Add(engine::Forever, [&](const std::string& animal) {
        EXPECT_FALSE(view.IsShown());
        summoned.push_back(animal);
    });
    UnhatchedAnimalsData::RemoveUnhatchedAnimalFromList("Tinklets/Ding");
    view.Show();
    RunFor(2);
    for (const char* animal : {"Tinklets/Ding", "Pompkins/Bo"}) Grid().GetKap(animal)->Button().Click();
    EXPECT_FALSE(view.SummonButton().IsShown()) << "it is still an egg";
    Grid().GetKap("Tinklets/Ding")->Button().Click();
    view.SummonButton().Click();
    EXPECT_THAT(summoned, ElementsAre("Tinklets/Ding"));
}

TEST_F(Collection, MakesRoomForTheHouseWhenEnoughEggsWaitThere) {
    auto& impatient = Make(R"({ "template": "collection/view", "CollectionViewController": {
        "forceCloseAfterUnhatchedEggCount": true, "unhatchedEggCount": 8 } })")
                          .Get<CollectionViewController>();
    ASSERT_EQ(UnhatchedAnimalsData::GetUnhatchedAnimalsCount(), 6);
    impatient.Initialize();
    impatient.Show();
    for (const char* animal : {"Tinklets/Lumi", "Pompkins/Kuno"}) {
        EXPECT_TRUE(impatient.IsShown());
        AnimalManager::Instance->UnlockAnimal(animal);
        impatient.UpdateAnimal(animal);
    }
    EXPECT_FALSE(impatient.IsShown());
}

TEST_F(Collection, PrizeOfAnUnfinishedSetLeadsToThatSet) {
    view.Show();
    RunFor(2);
    const Ref<CollectionKap> prize = Grid().GetKap("Tinklets/Zizi");
    ASSERT_TRUE(prize);
    EXPECT_TRUE(prize->Object().Child("Visuals/Question")->IsActive());
    prize->Button().Click();
    RunFor(0.5);
    EXPECT_TRUE(Below("SafeArea/Sets").IsActive());
    EXPECT_FALSE(Grid().IsShown());
    EXPECT_TRUE(Below("SafeArea/CloseButton").IsActive());
}

TEST_F(Collection, RowsOutsideThePanelRest) {
    view.Show();
    RunFor(3);
    Grid().SetNormalizedScrollPosition(1);
    RunFrames(2);
    EXPECT_TRUE(Grid().GetKap(Kaps().front())->Object().Child("Visuals")->IsActive());
    EXPECT_FALSE(Grid().GetKap(Kaps().back())->Object().Child("Visuals")->IsActive());
    Grid().SetNormalizedScrollPosition(0);
    RunFrames(2);
    EXPECT_FALSE(Grid().GetKap(Kaps().front())->Object().Child("Visuals")->IsActive());
    EXPECT_TRUE(Grid().GetKap(Kaps().back())->Object().Child("Visuals")->IsActive());
}

}
