#pragma once
#include <string_view>

namespace Tessary::Shared {

/// What a new player learns next. Steps are compared by number.
enum class DollhouseTutorial { EggHatch, ClickPlayButton, CoreGame, Optional, None };

/// How far a new player was led through the house and into the first level.
class DollhouseTutorialProgress {
public:
    static constexpr std::string_view NEXT_TUTORIAL_SAVED_DATA_KEY = "NextDollhouseTutorial";

    /// The first hex level was won. Nothing changes when another step is next.
    static void TryCompleteCoreGameTutorial();
};

}
