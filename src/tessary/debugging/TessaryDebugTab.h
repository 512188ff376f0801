#pragma once
#include <string_view>

#include "tessary/Tessary.h"

namespace Tessary::Debugging {

/// The game's own switches for developers. They are saved, so that they hold after a restart, too.
class TessaryDebugTab {
public:
    static constexpr std::string_view ALL_ROOMS_UNLOCKED_SAVE_DATA_KEY = "AllRoomsUnlocked";
    static constexpr std::string_view SKIP_TUTORIAL_SAVE_DATA_KEY = "SkipTutorial";

    static inline Event<bool> OnAllRoomsUnlocked;

    static bool IsAllRoomsUnlocked();
    static bool IsSkipTutorialEnabled();
};

}
