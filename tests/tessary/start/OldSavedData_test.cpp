#include <map>

#include "engine/files/Files.h"
#include "quillory/base/saved_data/SavedDataFile.h"
#include "tessary/collection/GameStart.h"
#include "tessary/collection/UnhatchedAnimalsData.h"
#include "tessary/shared/progress/SavedList.h"

using testing::IsEmpty;
using testing::IsSupersetOf;

namespace Tessary::Collection {

struct OldPlayer {
    const char* name;
    const char* version;
    const char* animals;
    const char* openedChests;
    bool hasPlan;
    std::size_t fewest;
    /// Those that the player surely keeps.
    std::vector<std::string> kept;
};

class OldSavedData : public GameStart, public testing::WithParamInterface<OldPlayer> {};

TEST_P(OldSavedData, KeepsEveryAnimalAndAsManyAsThereWere) {
    const OldPlayer& player = GetParam();
    Save("SaveDataVersion", player.version);
    Save("FirstLaunch", "1");
    Save("UnlockedAnimals", player.animals);
    Save("UnhatchedAnimalList", "Pompkins/Tuba");
    Save("CurrentChestReward", player.openedChests);
    if (player.hasPlan) {
        Save("ChestRewardsSet", "1");
        Save("RewardColors", "1;2;5;3;7;4;6");
        Save("ChestReward_1", "Pompkins/lynxFluff;Hopsels/polka");
    }
    Start();
    const auto owned = Animals().GetAllUnlockedAnimalKeys();
    EXPECT_GE(owned.size(), player.fewest);
    EXPECT_THAT(owned, IsSupersetOf(player.kept));
    for (const std::string& egg : UnhatchedAnimalsData::GetUnhatchedAnimals())
        EXPECT_EQ(egg, "Berrinos/Bruno") << "an old friend must not hatch again";
    for (const auto& animal : Rewards().GetRewardAnimals())
        EXPECT_FALSE(animal->IsIAP) << "what everybody has is in no chest";

    Restart();
    EXPECT_EQ(Animals().GetAllUnlockedAnimalKeys(), owned);
    EXPECT_EQ(Saved("SaveDataVersion"), "5");
    EXPECT_TRUE(Rewards().HasRewardsRemaining());
}

INSTANTIATE_TEST_SUITE_P(
    Players, OldSavedData,
    testing::Values(
        OldPlayer{
            "Beginner", "3", "Pompkins/Bo|Hopsels/Lola", "0", false, 6, {"Pompkins/Bo", "Hopsels/Lola"}},
        OldPlayer{"Collector",
                  "3",
                  "Pompkins/Bo|Tinklets/Lumi|Hopsels/Yuki|Berrinos/Momo|Pompkins/Kuno|Tinklets/Fay|Hopsels/"
                  "Nana|Hopsels/Rumba",
                  "0",
                  true,
                  8,
                  {"Pompkins/Bo", "Tinklets/Lumi", "Hopsels/Yuki", "Berrinos/Momo", "Pompkins/Kuno",
                   "Tinklets/Fay", "Hopsels/Nana", "Hopsels/Rumba"}},
        OldPlayer{"SchemaTwo",
                  "2",
                  "Pompkins/Bo|Tinklets/Lumi|Hopsels/Yuki|Berrinos/Momo|Pompkins/Kuno|Tinklets/Fay|Hopsels/"
                  "Nana|Hopsels/Rumba",
                  "9",
                  true,
                  8,
                  {"Pompkins/Bo", "Tinklets/Lumi", "Hopsels/Yuki", "Berrinos/Momo", "Pompkins/Kuno",
                   "Tinklets/Fay", "Hopsels/Nana", "Hopsels/Rumba"}},
        // The last two have left the game.
        OldPlayer{"Strangers",
                  "3",
                  "Pompkins/Bo|Tinklets/a|Tinklets/b|Tinklets/c|Tinklets/d|Tinklets/e|Tinklets/f|Tinklets/"
                  "g|Hopsels/polka|Tinklets/dragon",
                  "2",
                  true,
                  8,
                  {"Pompkins/Bo"}}),
    [](const auto& info) { return info.param.name; });

class DamagedSavedData : public GameStart {};

TEST_F(DamagedSavedData, OfNumbersThatNobodyCanReadCostsNoAnimal) {
    Start();
    Animals().UnlockAnimal("Pompkins/Tuba");
    const std::string plan = Saved("ChestReward_3");
    for (const char* key : {"FirstLaunch", "ChestRewardsSet", "CurrentChestReward", "Coins",
                            "LastUnlockedRoomUsedCount", "sounds_enabled"})
        Save(key, "many");

    Restart();
    EXPECT_TRUE(Animals().IsAnimalUnlocked("Pompkins/Tuba"));
    EXPECT_EQ(Saved("ChestReward_3"), plan);
    EXPECT_TRUE(Rewards().HasRewardsRemaining());
}

using SavedTexts = std::map<std::string, std::string>;

/// All that a start would find, but for its own numbers.
SavedTexts WhatIsSaved() {
    Quillory::SavedData::SaveAtOnce();
    SavedTexts saved;
    for (auto& [key, value] : Quillory::SavedDataFile::GetSavedData(engine::DataFolder::Persistent()).pairs)
        if (key != "SaveDataVersion" && key != "saved_data_revision") saved[key] = value;
    return saved;
}
std::vector<std::string> Changes(const SavedTexts& before, SavedTexts now) {
    std::vector<std::string> changes;
    for (const auto& [key, value] : before)
        if (now[key] != value) changes.push_back(key + ": " + value + " became " + now[key]);
    return changes;
}

TEST_F(DamagedSavedData, WithAnOldVersionsNumberKeepsAllThatTodaysPlayerHas) {
    Start();
    for (int chest = 0; chest < 5; ++chest) Rewards().ClaimNextReward();
    const SavedTexts progress{{"Coins", "42"},
                              {"Level_Current", "6"},
                              {"Level_Max", "6"},
                              {"Level_LastPlayed", "5"},
                              {"NextDollhouseTutorial", "4"},
                              {"RefreshCount", "9"},
                              {"RewardStarData", "-1|3|8"}};
    for (const auto& [key, value] : progress) Save(key, value);
    UnhatchedAnimalsData::RemoveUnhatchedAnimalFromList(UnhatchedAnimalsData::GetUnhatchedAnimals().front());
    ASSERT_TRUE(UnhatchedAnimalsData::HasAnimalsToHatch());
    const auto before = WhatIsSaved();

    for (const char* version : {"0", "1", "2", "3", "4", "6", "-7", "five"}) {
        SCOPED_TRACE(version);
        Save("SaveDataVersion", version);
        Restart();
        EXPECT_THAT(Changes(before, WhatIsSaved()), IsEmpty());
        EXPECT_EQ(Saved("SaveDataVersion"), "5");
    }
}

}
