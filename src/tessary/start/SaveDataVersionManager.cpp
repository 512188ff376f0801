#include "tessary/start/SaveDataVersionManager.h"

#include <algorithm>
#include <limits>

#include "engine/log/Log.h"
#include "quillory/base/ads/AdsPerMinuteTracker.h"
#include "quillory/base/config/ABTesting.h"
#include "quillory/base/saved_data/Saved.h"
#include "tessary/collection/rewards/RewardManager.h"
#include "tessary/shared/progress/HexGameData.h"
#include "tessary/shared/progress/SavedList.h"
#include "tessary/shared/progress/SessionData.h"

using engine::Log;
using Quillory::SavedData;
using Tessary::Collection::RewardManager;
using namespace Tessary::Shared;

namespace Tessary::Start {

namespace {

// Keys and values as those versions wrote them. They stay as they are, whatever becomes of the game's own.
constexpr std::string_view Coins = "Coins";
constexpr std::string_view AnimalRecord = "AnimalData/";
constexpr std::string_view UnlockedAnimals = "UnlockedAnimals";
constexpr std::string_view RewardStars = "RewardStarData";
constexpr std::string_view ChestPlan = "ChestRewardsSet";
constexpr std::string_view CurrentChest = "CurrentChestReward";
constexpr std::string_view NextTutorial = "NextDollhouseTutorial";
constexpr std::string_view Refreshes = "RefreshCount";

constexpr int NoVersion = -1;
Quillory::Saved<int> savedVersion{std::string(SaveDataVersionManager::SAVE_DATA_VERSION_KEY), NoVersion};

int PiecesIn(const std::string& record, std::string_view animal) {
    const std::string number = SplitSaved(record).front();
    try {
        return engine::ReadArgument<int>(number);
    } catch (const std::invalid_argument&) {
        Log::Error("The record of " + std::string(animal) + " has no number of pieces: \"" + record + "\"");
        return 0;
    }
}

/// Also where its number is damaged: older ones have no plan of chests, or stars that begin with a word.
bool IsOfVersion4() {
    return SavedData::HasKey(ChestPlan) &&
           SavedData::GetString(RewardStars, "").find_first_of("-0123456789") == 0;
}

void StartAnew() {
    // Such old saves have no plan of chests: only the number of this one's version is damaged.
    if (SavedData::HasKey(ChestPlan)) return;
    SavedData::Clear();
    SavedData::Init(false);
    Quillory::ABTesting::Init();
    Quillory::AdsPerMinuteTracker::Init();
}

void PatchToVersion1() {
    StartAnew();
}

void PatchToVersion2() {
    if (savedVersion != 0) StartAnew();
}

void PatchToVersion3() {}

/// Four animals left the collection. Their pieces are paid back, and the reward chests are planned anew.
void PatchToVersion4() {
    constexpr std::string_view Withdrawn[] = {"Pompkins/lynxFluff", "Hopsels/polka", "Hopsels/raincoat",
                                              "Tinklets/dragon"};
    constexpr int CoinsForPiece = 3;

    std::int64_t coins = SavedData::GetInt(Coins, 0);
    for (const std::string_view animal : Withdrawn) {
        const std::string record = SavedData::GetString(std::string(AnimalRecord) + std::string(animal), "");
        if (!record.empty()) coins += std::int64_t{CoinsForPiece} * PiecesIn(record, animal);
    }
    constexpr std::int64_t Most = std::numeric_limits<int>::max();
    SavedData::SetInt(Coins, static_cast<int>(std::clamp(coins, -Most, Most)));

    std::vector<std::string> unlocked = WithoutRepeats(SplitSaved(SavedData::GetString(UnlockedAnimals, "")));
    std::erase_if(unlocked, [&](const std::string& animal) {
        return std::find(std::begin(Withdrawn), std::end(Withdrawn), animal) != std::end(Withdrawn);
    });
    RewardManager::RecalculateRewardsSavedataV3 = false;
    RewardManager::RecalculateRewardsSavedataV4 = true;
    SessionData::SetEntry(SessionDataKeys::SAVEDATA_PATCH_V4_UNLOCKED_VALID_ANIMALS, unlocked);

    std::vector<std::string> stars = SplitSaved(SavedData::GetString(RewardStars, ""));
    if (stars.front() == "Active") {
        stars.erase(stars.begin());
        SavedData::SetString(RewardStars, JoinSaved(stars));
    } else if (stars.front() == "Locked") {
        SavedData::SetString(RewardStars, "");
    }
}

/// Who has no plan of reward chests begins again.
void PatchToVersion5() {
    if (RewardManager::RecalculateRewardsSavedataV4 || SavedData::HasKey(ChestPlan)) return;
    HexGameData::SetCurrentLevelNumber(1);
    SavedData::SetInt(HexGameData::MAX_LEVEL_SAVE_DATA_KEY, 1);
    HexGameData::SetLastPlayedLevelNumber(1);
    SavedData::SetInt(NextTutorial, 0);
    SavedData::SetInt(CurrentChest, 0);
    SavedData::SetInt(Refreshes, 5);
}

/// The first makes data of version 1 from version 0.
constexpr void (*Patches[])() = {PatchToVersion1, PatchToVersion2, PatchToVersion3, PatchToVersion4,
                                 PatchToVersion5};
static_assert(std::size(Patches) == SaveDataVersionManager::CURRENT_VERSION);

}

void SaveDataVersionManager::CheckVersion() {
    const int version = savedVersion;
    if (version == CURRENT_VERSION) return;
    if (version < 0) {
        Log::Info("Save data version not found. Creating new save data...");
    } else {
        Log::Info("Save data version is outdated. Existing version: " + std::to_string(version) +
                  ", latest: " + std::to_string(CURRENT_VERSION) + ". Patching...");
        PatchToCurrentVersion(version);
    }
    savedVersion = CURRENT_VERSION;
}

void SaveDataVersionManager::PatchToCurrentVersion(int dataVersion) {
    // Who is up to date would lose eggs and pieces.
    if (IsOfVersion4()) dataVersion = std::max(dataVersion, 4);
    for (int version = std::clamp(dataVersion, 0, CURRENT_VERSION) + 1; version <= CURRENT_VERSION;
         ++version) {
        Patches[version - 1]();
        Log::Info("Save data patched to version " + std::to_string(version));
    }
}

}
