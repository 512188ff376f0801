#include <gmock/gmock.h>

#include <cstdlib>
#include <filesystem>

#include "quillory/base/saved_data/SavedDataFile.h"
#include "Quoted.h"

using Quillory::SavedDataFile;
using Quillory::SavedPairs;

namespace {

using Pairs = std::vector<std::pair<std::string, std::string>>;

/// Starts the real game on stored data and returns what it has stored when it ends.
SavedPairs StartWith(const Pairs& stored) {
    const auto folder =
        std::filesystem::temp_directory_path() / ("tessary-start-" + std::to_string(getpid()));
    std::filesystem::remove_all(folder);
    std::filesystem::create_directories(folder / "persistent");
    SavedPairs pairs;
    for (const auto& [key, value] : stored) pairs.Set(key, value);
    SavedDataFile::Write(SavedDataFile::GenerateJSON(pairs), folder / "persistent");

    const std::string command = "printf 'wait 0.5\\nquit\\n' | ASAN_OPTIONS=detect_leaks=0 " + Quoted(GAME) +
                                " --headless --script - --data " + Quoted(folder) + " >/dev/null 2>&1";
    EXPECT_EQ(std::system(command.c_str()), 0);
    SavedPairs result = SavedDataFile::GetSavedData(folder / "persistent").ToDictionary();
    std::filesystem::remove_all(folder);
    return result;
}

/// What a player has who has come some way.
const Pairs Progress = {{"FirstLaunch", "1"},      {"Level_Current", "7"}, {"Level_Max", "8"},
                        {"Level_LastPlayed", "6"}, {"Coins", "100"},       {"RefreshCount", "3"},
                        {"RewardStarData", "2|5"}};

Pairs With(Pairs pairs, const Pairs& more) {
    for (const auto& [key, value] : more) {
        std::erase_if(pairs, [&](const auto& pair) { return pair.first == key; });
        pairs.emplace_back(key, value);
    }
    return pairs;
}

}

TEST(StartUp, KeepsTheProgressOfStoredDataOfEveryVersion) {
    struct Case {
        const char* name;
        Pairs stored;
        Pairs changed;
    };
    const Pairs plan = {{"ChestRewardsSet", "1"}};
    const Pairs anew = {
        {"Level_Current", "1"}, {"Level_Max", "1"}, {"Level_LastPlayed", "1"}, {"RefreshCount", "5"}};
    const Pairs pieces = {{"AnimalData/Hopsels/polka", "7|10|False"}};
    const Case cases[] = {
        {"current", {{"SaveDataVersion", "5"}}, {}},
        {"none", {}, {}},
        {"unreadable", {{"SaveDataVersion", "five"}}, {}},
        {"below all others", {{"SaveDataVersion", "-7"}}, {}},
        {"from the future", {{"SaveDataVersion", "7"}}, {}},
        {"4", With(plan, {{"SaveDataVersion", "4"}}), {}},
        {"4 without a plan of chests", {{"SaveDataVersion", "4"}}, anew},
        {"3",
         With(pieces, {{"SaveDataVersion", "3"}, {"RewardStarData", "Active|3|5"}}),
         {{"Coins", "121"}, {"RewardStarData", "3|5"}}},
        {"3 with a broken record",
         {{"SaveDataVersion", "3"}, {"AnimalData/Hopsels/polka", "many|10|False"}},
         {}},
        {"2", {{"SaveDataVersion", "2"}, {"RewardStarData", "Locked|3|5"}}, {{"RewardStarData", ""}}},
    };
    for (const Case& old : cases) {
        SCOPED_TRACE(old.name);
        const SavedPairs now = StartWith(With(Progress, old.stored));
        for (const auto& [key, value] : With(With(Progress, old.changed), {{"SaveDataVersion", "5"}})) {
            const std::string* found = now.Find(key);
            EXPECT_EQ(found ? *found : "nothing", value) << key;
        }
    }
}

TEST(StartUp, BeginsAnewOnDataFromBeforeVersion2) {
    for (const char* version : {"0", "1"}) {
        SCOPED_TRACE(version);
        const SavedPairs now = StartWith(With(Progress, {{"SaveDataVersion", version}}));
        EXPECT_EQ(now.Find("Level_Current"), nullptr);
        EXPECT_EQ(*now.Find("Coins"), "0");
        EXPECT_EQ(*now.Find("SaveDataVersion"), "5");
        EXPECT_EQ(*now.Find("FirstLaunch"), "1");
    }
}
