#include <map>
#include <set>

#include "tessary/collection/GameStart.h"
#include "tessary/collection/rewards/RewardDistrubutionGenerator.h"

using testing::Contains;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;

namespace Tessary::Collection {

class RewardChests : public GameStart {
protected:
    static RewardDistrubutionGenerator& Plan() {
        return Rewards().Object().Get<RewardDistrubutionGenerator>();
    }
    /// A plan of an earlier run. Chests 1, 2 and 4 complete an animal, chest 3 doesn't.
    static void SavePlan(const std::vector<std::string>& chests) {
        Save("FirstLaunch", "1");
        Save("ChestRewardsSet", "1");
        Save("RewardColors", "1;2;5;3;7;4;6");
        Save("RewardAnimals", "Tinklets/Lumi;Pompkins/Kuno;Pompkins/Olli");
        for (std::size_t i = 0; i < chests.size(); ++i)
            Save("ChestReward_" + std::to_string(i + 1), chests[i]);
    }
};

TEST_F(RewardChests, OfAThousandPlayersAreFullAndCompleteEveryAnimal) {
    Start();
    engine::Log::KeepLines();
    for (int player = 0; player < 1000; ++player) {
        Save("ChestRewardsSet", "0");
        Plan().Initialize();
        ASSERT_THAT(engine::Log::TakeLines(), IsEmpty());
        std::map<std::string, int> pieces;
        for (int chest = 1; chest <= Plan().GetHighestRewardIndex(); ++chest) {
            ASSERT_EQ(Plan().GetRewardsAtIndex(chest).size(), 4);
            for (const std::string& animal : Plan().GetRewardsAtIndex(chest)) ++pieces[animal];
        }
        ASSERT_EQ(pieces.size(), Plan().GetAllRewardAnimals().size());
        for (const auto& [animal, count] : pieces)
            ASSERT_EQ(count, Animals().GetAnimal(animal)->RequiredPieces) << animal;
        ASSERT_EQ(Plan().GetColorType(0), TileColorType::Pink);
        ASSERT_EQ(Plan().GetColorType(1), TileColorType::Purple);
        ASSERT_EQ(std::set(Plan().TileColorTypes().begin(), Plan().TileColorTypes().end()).size(), 7);
    }
}

TEST_F(RewardChests, SaveWhatTheyHoldBeforeItIsShown) {
    SavePlan({"", "Tinklets/Lumi;Pompkins/Kuno;Tinklets/Lumi;", "Pompkins/Kuno"});
    Start();
    Animals().OverrideAnimalRequiredPieces("Tinklets/Lumi", 2);
    EXPECT_THAT(Rewards().GetCurrentReward(), IsEmpty());
    EXPECT_THAT(Rewards().ClaimNextReward(), ElementsAre("Tinklets/Lumi", "Pompkins/Kuno", "Tinklets/Lumi"));
    EXPECT_EQ(Saved("CurrentChestReward"), "2") << "the first one was empty";
    Animals().ReduceCollectedPieces("Tinklets/Lumi", 2);
    EXPECT_EQ(Animals().GetAnimal("Tinklets/Lumi")->PiecesCollected, 0);
    EXPECT_FALSE(Animals().GetAnimal("Tinklets/Lumi")->IsUnlocked);
    Restart();
    EXPECT_EQ(Animals().GetAnimal("Tinklets/Lumi")->PiecesCollected, 2);
    EXPECT_TRUE(Animals().IsAnimalUnlocked("Tinklets/Lumi"));
    EXPECT_EQ(Rewards().GetRemainingRewardCount(), 1);
    EXPECT_THAT(Rewards().ClaimNextReward(), ElementsAre("Pompkins/Kuno"));
    EXPECT_FALSE(Rewards().HasRewardsRemaining());
    EXPECT_THAT(Rewards().ClaimNextReward(), IsEmpty());
    EXPECT_EQ(Saved("CurrentChestReward"), "3");
}

TEST_F(RewardChests, MoveUpInPlaceOfBoughtPieces) {
    const std::string a = "Tinklets/Lumi";
    const std::string b = "Pompkins/Kuno";
    const std::string c = "Pompkins/Olli";
    const std::string d = "Berrinos/Momo";
    SavePlan({a + ";" + b + ";" + a, b + ";" + c, a + ";" + c + ";" + d});
    Start();
    Rewards().RemovePiecesFromRewards(a, 2);
    EXPECT_EQ(Saved("ChestReward_1"), b + ";" + c + ";" + a);
    EXPECT_EQ(Saved("ChestReward_2"), b + ";" + c) << "the last piece of an animal stays";
    EXPECT_EQ(Saved("ChestReward_3"), d + ";;");
    engine::Log::KeepLines();
    Rewards().RemovePiecesFromRewards(d, 2);
    EXPECT_THAT(engine::Log::TakeLines(), Contains(HasSubstr("Not enough pieces to remove for " + d)));
}

TEST_F(RewardChests, GiveADamagedPieceBackToItsAnimal) {
    Start();
    // What was bought is missing in the plan, too.
    for (const std::string& animal : Plan().GetAllRewardAnimals())
        if (Animals().GetAnimal(animal)->RequiredPieces > 1) {
            Animals().IncreaseCollectedPieces(animal, 1);
            Rewards().RemovePiecesFromRewards(animal, 1);
        }
    for (const char* key : {"ChestReward_1", "ChestReward_2"}) {
        const std::string whole = Saved(key);
        std::string damaged = whole;
        damaged.at(1) = '|';
        Save(key, damaged);
        Restart();
        const std::string first = whole.substr(0, whole.find(';'));
        EXPECT_EQ(Plan().GetRewardsAtIndex(std::string_view(key).back() - '0').at(0), first);
    }
}

TEST_F(RewardChests, OfALongerPlanAreGoneWhenItIsMadeAnew) {
    SavePlan(std::vector<std::string>(60, "Pompkins/Nobody"));
    Save("ChestRewardsSet", "0");
    Start();
    const int chests = Plan().GetHighestRewardIndex();
    ASSERT_LT(chests, 60);
    Restart();
    EXPECT_EQ(Plan().GetHighestRewardIndex(), chests);
}

TEST_F(RewardChests, GoWithoutAnAnimalWhereNoneIsLeft) {
    Start();
    Animals().UnlockAnimal("Tinklets/Nelly");  // the only pink one that is to be won
    Save("ChestRewardsSet", "0");
    engine::Log::KeepLines();
    Plan().Initialize();
    EXPECT_THAT(engine::Log::TakeLines(),
                Contains(HasSubstr("No animals found for reward 3, requirements: Colors(Color1)(None)")));
    EXPECT_EQ(Plan().GetAllRewardAnimals()[3], "");
    EXPECT_EQ(Saved("ChestRewardsSet"), "1");
    EXPECT_EQ(Rewards().GetRewardAnimals().size(), 5 + 15);
}

}
