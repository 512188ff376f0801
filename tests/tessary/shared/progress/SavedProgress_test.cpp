#include <gmock/gmock.h>

#include <limits>

#include "engine/log/Log.h"
#include "quillory/base/saved_data/SavedData.h"
#include "tessary/shared/progress/CollageUnlockAnimalData.h"
#include "tessary/shared/progress/HexGameData.h"
#include "tessary/shared/progress/SavedDataHelper.h"
#include "tessary/shared/progress/SessionData.h"
#include "tessary/start/SaveDataVersionManager.h"

using engine::DateTime;
using Quillory::SavedData;
using Tessary::Start::SaveDataVersionManager;

namespace Tessary::Shared {

TEST(SavedProgress, ANewPlayerStandsAtLevelOneAndTheHighestLevelOnlyRises) {
    SavedData::Init(false);
    EXPECT_EQ(HexGameData::GetCurrentLevelNumber(), 1);
    EXPECT_TRUE(HexGameData::IsNextLevelToComplete(1));
    EXPECT_TRUE(HexGameData::IsLastPlayedLevel(1));
    HexGameData::TrySetMaxLevelNumber(5);
    HexGameData::TrySetMaxLevelNumber(4);
    EXPECT_EQ(HexGameData::GetMaxLevelNumber(), 5);
    EXPECT_EQ(SavedData::GetInt("Level_Max", 0), 5);
    HexGameData::SetCurrentLevelNumber(3);
    EXPECT_EQ(HexGameData::GetCurrentLevelNumber(), 3);
    SavedData::SetString("Level_Current", "-q");
    EXPECT_EQ(HexGameData::GetCurrentLevelNumber(), 5) << "a damaged number costs no levels";
}

TEST(SavedProgress, FlagsAreReadTheWayTheirOwnersWriteThem) {
    SavedData::Init(false);
    SavedData::SetInt("BitterAppleIntroduced", 2);
    EXPECT_TRUE(SavedDataHelper::GetBool("BitterAppleIntroduced", false));
    EXPECT_FALSE(HexGameData::IsBitterAppleMechanicsIntroduced());
    HexGameData::SetBitterAppleMechanicsAsIntroduced();
    EXPECT_TRUE(HexGameData::IsBitterAppleMechanicsIntroduced());
}

TEST(SavedProgress, TimesInOlderFormsAreReadAndTold) {
    const DateTime time = *DateTime::From({2025, 4, 29, 8, 5, 3, 1}, DateTime::Kind::Utc);
    DateTime read;
    EXPECT_TRUE(SavedDataHelper::TryGetUnfixedDateTime(SavedDataHelper::DateToString(time), read));
    EXPECT_EQ(read, time);
    EXPECT_TRUE(SavedDataHelper::TryGetUnfixedDateTime(" ", read));
    EXPECT_EQ(read, DateTime());
    EXPECT_FALSE(SavedDataHelper::TryGetUnfixedDateTime("29/04/2025 08:05:03", read));
    EXPECT_EQ(read.Split().month, 4);
    EXPECT_FALSE(SavedDataHelper::TryGetUnfixedDateTime("some day", read));
    EXPECT_NEAR(read.SecondsSince(DateTime::Now()), 0, 60);
}

TEST(SavedProgress, DataOfALaterVersionStaysAsItIs) {
    SavedData::Init(false);
    SavedData::SetInt("Coins", 7);
    for (const int version : {6, std::numeric_limits<int>::max()}) {
        SavedData::SetInt(SaveDataVersionManager::SAVE_DATA_VERSION_KEY, version);
        SaveDataVersionManager::CheckVersion();
        EXPECT_EQ(SavedData::GetInt(SaveDataVersionManager::SAVE_DATA_VERSION_KEY, 0), 5);
        EXPECT_EQ(SavedData::GetInt("Coins", 0), 7);
    }
}

TEST(SavedProgress, AnAnimalWaitsForItsPictureOnlyOnce) {
    SavedData::Init(false);
    EXPECT_FALSE(CollageUnlockAnimalData::HasAnyCollageUnlocks());
    for (const char* animal : {"A", "B", "A"}) CollageUnlockAnimalData::AddCollageUnlockReady(animal);
    EXPECT_EQ(SavedData::GetString("CollageUnlocksReady", ""), "A|B");
    CollageUnlockAnimalData::ClearSaveData();
    EXPECT_THAT(CollageUnlockAnimalData::ReadSaveData(), testing::IsEmpty());
}

TEST(Session, GivesTheDefaultForWhatIsMissingOrOfAnotherType) {
    SessionData::SetEntry("RefreshesAtStart", 3);
    SessionData::SetEntry("InterstitialAdLocation", "Level failed popup");
    EXPECT_EQ(SessionData::GetEntry<int>("RefreshesAtStart", 0), 3);
    EXPECT_EQ(SessionData::GetEntry<std::string>("InterstitialAdLocation", ""), "Level failed popup");

    engine::Log::KeepLines();
    EXPECT_EQ(SessionData::GetEntry<double>("RefreshesAtStart", -1), -1);
    EXPECT_THAT(
        engine::Log::TakeLines(),
        testing::Contains(testing::HasSubstr("SessionData.GetEntry: Invalid cast from int to double")));
    SessionData::RemoveEntry("RefreshesAtStart");
    EXPECT_EQ(SessionData::GetEntry<int>("RefreshesAtStart", 0), 0);
}

}
