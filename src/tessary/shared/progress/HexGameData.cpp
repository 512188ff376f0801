#include "tessary/shared/progress/HexGameData.h"

#include "quillory/base/saved_data/Saved.h"

using Quillory::Saved;

namespace Tessary::Shared {

namespace {

Saved<int> currentLevel{std::string(HexGameData::CURRENT_LEVEL_SAVE_DATA_KEY)};
Saved<int> lastPlayedLevel{std::string(HexGameData::LAST_PLAYED_LEVEL_SAVE_DATA_KEY), 1};
Saved<int> maxLevel{std::string(HexGameData::MAX_LEVEL_SAVE_DATA_KEY), 1};

Saved<int> bitterApple{std::string(HexGameData::BITTER_APPLE_MECHANICS_SAVE_DATA_KEY)};
Saved<int> annoyingAlien{std::string(HexGameData::ANNOYING_ALIEN_MECHANICS_SAVE_DATA_KEY)};

}

int HexGameData::GetCurrentLevelNumber() {
    // Should the number be damaged, nobody goes back to the beginning.
    return currentLevel > 0 ? currentLevel.Get() : maxLevel.Get();
}

void HexGameData::SetCurrentLevelNumber(int level) {
    currentLevel = level;
}

bool HexGameData::IsLastPlayedLevel(int level) {
    return lastPlayedLevel == level;
}

void HexGameData::SetLastPlayedLevelNumber(int level) {
    lastPlayedLevel = level;
}

int HexGameData::GetMaxLevelNumber() {
    return maxLevel;
}

bool HexGameData::IsNextLevelToComplete(int level) {
    return maxLevel == level;
}

void HexGameData::TrySetMaxLevelNumber(int level) {
    if (level > maxLevel) maxLevel = level;
}

bool HexGameData::IsBitterAppleMechanicsIntroduced() {
    return bitterApple == 1;
}

void HexGameData::SetBitterAppleMechanicsAsIntroduced() {
    bitterApple = 1;
}

bool HexGameData::IsAnnoyingAlienMechanicsIntroduced() {
    return annoyingAlien == 1;
}

void HexGameData::SetAnnoyingAlienMechanicsAsIntroduced() {
    annoyingAlien = 1;
}

}
