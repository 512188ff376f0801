#include "tessary/shared/progress/HexGameData.h"

#include <optional>

#include "quillory/base/saved_data/SavedData.h"
#include "tessary/shared/progress/SavedDataHelper.h"

using Quillory::SavedData;

namespace Tessary::Shared {

namespace {

/// A saved level number, read when it is first asked for.
struct SavedLevel {
    std::string_view key;
    std::optional<int> cache = {};

    int Get() {
        if (!cache) cache = SavedDataHelper::GetInt(key, 1);
        return *cache;
    }
    void Set(int level) {
        cache = level;
        SavedData::SetInt(key, level);
    }
};

SavedLevel currentLevel{HexGameData::CURRENT_LEVEL_SAVE_DATA_KEY};
SavedLevel lastPlayedLevel{HexGameData::LAST_PLAYED_LEVEL_SAVE_DATA_KEY};
SavedLevel maxLevel{HexGameData::MAX_LEVEL_SAVE_DATA_KEY};

bool IsMechanicsIntroduced(std::string_view key) {
    return SavedDataHelper::GetInt(key, 0) == 1;
}

void SetMechanicsAsIntroduced(std::string_view key) {
    SavedData::SetInt(key, 1);
}

}

int HexGameData::GetCurrentLevelNumber() {
    return currentLevel.Get();
}

void HexGameData::SetCurrentLevelNumber(int level) {
    currentLevel.Set(level);
}

bool HexGameData::IsLastPlayedLevel(int level) {
    return lastPlayedLevel.Get() == level;
}

void HexGameData::SetLastPlayedLevelNumber(int level) {
    lastPlayedLevel.Set(level);
}

int HexGameData::GetMaxLevelNumber() {
    return maxLevel.Get();
}

bool HexGameData::IsNextLevelToComplete(int level) {
    return maxLevel.Get() == level;
}

void HexGameData::TrySetMaxLevelNumber(int level) {
    if (level > maxLevel.Get()) maxLevel.Set(level);
}

bool HexGameData::IsBitterAppleMechanicsIntroduced() {
    return IsMechanicsIntroduced(BITTER_APPLE_MECHANICS_SAVE_DATA_KEY);
}

void HexGameData::SetBitterAppleMechanicsAsIntroduced() {
    SetMechanicsAsIntroduced(BITTER_APPLE_MECHANICS_SAVE_DATA_KEY);
}

bool HexGameData::IsAnnoyingAlienMechanicsIntroduced() {
    return IsMechanicsIntroduced(ANNOYING_ALIEN_MECHANICS_SAVE_DATA_KEY);
}

void HexGameData::SetAnnoyingAlienMechanicsAsIntroduced() {
    SetMechanicsAsIntroduced(ANNOYING_ALIEN_MECHANICS_SAVE_DATA_KEY);
}

}
