#pragma once
#include <string_view>

namespace Tessary::Dollhouse {

/// What a new player learns next. Steps are compared by number.
enum class DollhouseTutorial { EggHatch, ClickPlayButton, CoreGame, Optional, None };

/// Leads a new player through the house.
class DollhouseTutorialController {
public:
    static constexpr std::string_view NEXT_TUTORIAL_SAVED_DATA_KEY = "NextDollhouseTutorial";

    /// The first hex level was won. Nothing changes when another step is next.
    static void TryCompleteCoreGameTutorial();
};

}
