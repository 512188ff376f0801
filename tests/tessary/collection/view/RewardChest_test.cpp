#include <map>

#include "engine/files/Files.h"
#include "engine/ui/Label.h"
#include "engine/ui/widgets/Button.h"
#include "quillory/base/saved_data/PendingSaves.h"
#include "quillory/base/saved_data/SavedDataFile.h"
#include "tessary/collection/view/CollectionStage.h"
#include "tessary/shared/progress/HexGameData.h"

using Quillory::SavedData;
using Tessary::Shared::CoinsController;
using testing::ElementsAre;
using testing::StartsWith;

namespace Tessary::Collection {

class WonChest : public CollectionStage {
protected:
    WonChest() {
        SavePlan(
            {"Tinklets/Lumi;Tinklets/Lumi;Pompkins/Kuno", "Pompkins/Kuno", "Pompkins/Olli", "Pompkins/Olli"});
        AnimalManager::Instance->OverrideAnimalRequiredPieces("Tinklets/Lumi", 2);
        AnimalManager::Instance->OverrideAnimalRequiredPieces("Pompkins/Kuno", 3);
    }
    void Win(int level, bool offerRewardWithAd = false) {
        view.ClaimRewards(level);
        view.SetRewardMode({.levelNumber = level,
                            .offerRewardWithAd = offerRewardWithAd,
                            .onRewardSequenceCompleted = {&view, [this] {
                                                              ++completed;
                                                              view.Hide();
                                                          }}});
        view.Show();
    }
    std::string Counter() { return Below("SafeArea/CoinsBar/Count").Get<engine::Label>().GetText(); }

    int completed = 0;
};

TEST_F(WonChest, ShowsPiecesAndCoinsOneByOne) {
    CoinsController::Instance->AddCoins(40, false);
    Win(1);
    EXPECT_EQ(CoinsController::Instance->CurrentCount(), 43);
    EXPECT_EQ(Counter(), "40");
    RunFor(1);
    EXPECT_EQ(Animal("Tinklets/Lumi").PiecesCollected, 0);
    EXPECT_THAT(Kaps().front(), "Tinklets/Lumi");
    EXPECT_FALSE(Below("SafeArea/CloseButton").IsActive());

    Click("SafeArea/Grid/Rewards/Beside/CollectButton");
    RunFor(8);
    EXPECT_EQ(Animal("Tinklets/Lumi").PiecesCollected, 2);
    EXPECT_TRUE(Animal("Tinklets/Lumi").IsUnlocked);
    EXPECT_EQ(Animal("Pompkins/Kuno").PiecesCollected, 1);
    EXPECT_EQ(Counter(), "43");
    EXPECT_EQ(completed, 1);
    EXPECT_FALSE(view.IsShown());
    EXPECT_THAT(view.GetAllClaimedRewards(), ElementsAre("Tinklets/Lumi", "Tinklets/Lumi", "Pompkins/Kuno"));

    Win(2);
    RunFor(1);
    Click("SafeArea/Grid/Rewards/Beside/CollectButton");
    RunFor(8);
    EXPECT_EQ(completed, 2);
    EXPECT_EQ(Animal("Pompkins/Kuno").PiecesCollected, 2);
    view.Show();
    RunFor(1);
    EXPECT_EQ(Kaps().front(), "Pompkins/Bo") << "everybody is back in the usual place";
}

TEST_F(WonChest, LosesNothingWhenItIsCutShort) {
    Win(1);
    RunFor(1);
    Click("SafeArea/Grid/Rewards/Beside/CollectButton");
    RunFor(2);
    view.Hide();
    EXPECT_EQ(Animal("Tinklets/Lumi").PiecesCollected, 2);
    EXPECT_EQ(Animal("Pompkins/Kuno").PiecesCollected, 1);

    // Nobody has shown these when the next ones come.
    view.ClaimRewards(2);
    AnimalManager::Instance->IncreaseCollectedPieces("Pompkins/Kuno", 1);
    EXPECT_THAT(SavedData::GetString(AnimalManager::AnimalDataKey("Pompkins/Kuno"), ""), StartsWith("3"));
    EXPECT_TRUE(AnimalManager::Instance->IsAnimalUnlocked("Pompkins/Kuno"));
}

/// What a start would find if the game ended now.
std::map<std::string, std::string> OnDisk() {
    Quillory::PendingSaves::Finish();
    std::map<std::string, std::string> found;
    const auto saved = Quillory::SavedDataFile::GetSavedData(engine::DataFolder::Persistent()).ToDictionary();
    for (const std::string& key :
         {std::string(Shared::HexGameData::CURRENT_LEVEL_SAVE_DATA_KEY),
          std::string(CoinsController::COINS_SAVE_DATA_KEY),
          std::string(RewardManager::CURRENT_REWARD_SAVEDATA_KEY),
          std::string(AnimalManager::UNLOCKED_ANIMAL_SAVEDATA_KEY),
          AnimalManager::AnimalDataKey("Tinklets/Lumi"), AnimalManager::AnimalDataKey("Pompkins/Kuno")})
        if (const std::string* value = saved.Find(key)) found[key] = *value;
    return found;
}

TEST_F(WonChest, IsThePlayersWholeOrNotAtAllWheneverTheGameEnds) {
    SavedData::SaveAtOnce();
    std::vector<std::map<std::string, std::string>> seen{OnDisk()};
    // As a won level does, in one go.
    Shared::HexGameData::SetCurrentLevelNumber(2);
    Win(1);
    for (int frame = 0; frame < 600; ++frame) {
        if (frame == 60) Click("SafeArea/Grid/Rewards/Beside/CollectButton");
        SavedData::Update();
        RunFrames(1);
        if (frame % 10 > 0) continue;
        if (const auto now = OnDisk(); now != seen.back()) seen.push_back(now);
    }
    EXPECT_EQ(completed, 1);
    ASSERT_EQ(seen.size(), 2) << "nothing, then everything";
    EXPECT_EQ(seen[1][std::string(Shared::HexGameData::CURRENT_LEVEL_SAVE_DATA_KEY)], "2");
    EXPECT_EQ(seen[1][std::string(CoinsController::COINS_SAVE_DATA_KEY)], "3");
    EXPECT_EQ(seen[1][std::string(RewardManager::CURRENT_REWARD_SAVEDATA_KEY)], "1");
    EXPECT_THAT(seen[1][AnimalManager::AnimalDataKey("Tinklets/Lumi")], StartsWith("2"));
    EXPECT_THAT(seen[1][AnimalManager::AnimalDataKey("Pompkins/Kuno")], StartsWith("1"));
}

TEST_F(WonChest, SendsThePiecesOfEachAnimalTogether) {
    Win(1);
    RunFor(1);
    Click("SafeArea/Grid/Rewards/Beside/CollectButton");
    std::vector<double> landings;
    for (int frame = 0; frame < 300; ++frame) {
        RunFrames(1);
        const int shown = Animal("Tinklets/Lumi").PiecesCollected + Animal("Pompkins/Kuno").PiecesCollected;
        while (std::ssize(landings) < shown) landings.push_back(engine::Time::Now());
    }
    ASSERT_EQ(landings.size(), 3);
    EXPECT_NEAR(landings[1] - landings[0], 0.3, 0.05);
    EXPECT_NEAR(landings[2] - landings[1], 0.5, 0.05) << "a rest before the next animal";
}

TEST_F(WonChest, HurriesForAChildThatTaps) {
    const auto secondsUntilTheEnd = [this](int level, int taps) {
        Win(level);
        RunFor(1);
        Click("SafeArea/Grid/Rewards/Beside/CollectButton");
        const double start = engine::Time::Now();
        const int completedBefore = completed;
        while (completed == completedBefore && engine::Time::Now() < start + 20) {
            if (taps-- > 0) Below("SafeArea/Grid/Rewards/Hurry").Get<engine::Button>().OnClick();
            RunFrames(1);
        }
        return engine::Time::Now() - start;
    };
    const double unhurried = secondsUntilTheEnd(1, 0);
    EXPECT_LT(unhurried, 4);
    EXPECT_LT(secondsUntilTheEnd(2, 1), unhurried / 2);
}

}
