#pragma once
#include <string_view>

namespace Tessary::Shared {

/// What a new player learns next in the house. Steps are compared by number.
enum class DollhouseTutorial { EggHatch, ClickPlayButton, CoreGame, Optional, None };

/// How far a new player has come. Until then, the house shows only what he needs.
class DollhouseTutorialProgress {
public:
    static constexpr std::string_view NEXT_TUTORIAL_SAVED_DATA_KEY = "NextDollhouseTutorial";

    static DollhouseTutorial Next();
    static void SetNext(DollhouseTutorial step);
    /// The first hex level was won. Nothing changes when another step is next.
    static void TryCompleteCoreGameTutorial();

    static bool CanShowPlayButton() { return Next() > DollhouseTutorial::EggHatch; }
    static bool CanShowCollectionButton() { return Next() > DollhouseTutorial::EggHatch; }
    static bool HasPassedCoreGameStep() { return Next() > DollhouseTutorial::CoreGame; }
};

}
