#pragma once
#include <string_view>

namespace Tessary::Shared {

/// How far the player has come in the hex levels, which count from 1, and which obstacles were explained
/// already. Saved values are read once in a run.
class HexGameData {
public:
    static constexpr std::string_view CURRENT_LEVEL_SAVE_DATA_KEY = "Level_Current";
    static constexpr std::string_view LAST_PLAYED_LEVEL_SAVE_DATA_KEY = "Level_LastPlayed";
    static constexpr std::string_view MAX_LEVEL_SAVE_DATA_KEY = "Level_Max";
    static constexpr std::string_view BITTER_APPLE_MECHANICS_SAVE_DATA_KEY = "BitterAppleIntroduced";
    static constexpr std::string_view ANNOYING_ALIEN_MECHANICS_SAVE_DATA_KEY = "AnnoyingAlienIntroduced";

    /// The one to be played next.
    static int GetCurrentLevelNumber();
    static void SetCurrentLevelNumber(int level);

    /// The one started most recently.
    static bool IsLastPlayedLevel(int level);
    static void SetLastPlayedLevelNumber(int level);

    /// The highest one reached, which is still to be completed.
    static int GetMaxLevelNumber();
    static bool IsNextLevelToComplete(int level);
    /// Never lowers it.
    static void TrySetMaxLevelNumber(int level);

    static bool IsBitterAppleMechanicsIntroduced();
    static void SetBitterAppleMechanicsAsIntroduced();
    static bool IsAnnoyingAlienMechanicsIntroduced();
    static void SetAnnoyingAlienMechanicsAsIntroduced();
};

}
