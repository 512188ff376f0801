// What follows when no kap is of use any more: new ones, or the loss of the level.
#include <algorithm>

#include "tessary/hexgame/animals/rooms/Background.h"
#include "tessary/hexgame/board/TilesController.h"
#include "tessary/hexgame/boosters/BoosterButton.h"
#include "tessary/hexgame/kaps/Suggestions.h"
#include "tessary/hexgame/level/HexGameController.h"

namespace Tessary::HexGame {

namespace {

/// For the child to see that nothing can be done any more.
constexpr float LAST_LOOK_TIME = 1;

}

void HexGameController::CheckForKapsRefresh() {
    if (uiController->HasUsefulKaps()) return uiController->EnableUI();
    if (moves.BeginRefill()) Run(BringNewKaps(moves.Now()));
}

/// Whatever the child does meanwhile comes first, and may change everything: it pauses, or it already holds a
/// booster.
Routine HexGameController::BringNewKaps(LevelMoves::Move now) {
    const auto isSettled = [this, now] { return !moves.IsGoing(now) || IsQuiet(); };
    co_await engine::Until(isSettled);
    if (!moves.IsGoing(now)) co_return;

    const bool isCompleted = IsLevelCompleted();
    const bool canRefreshHelp = uiController->CanRespawnHelp();
    if (isCompleted || uiController->HasUsefulKaps() || (!canRefreshHelp && HasUsefulBoosters())) {
        moves.EndRefill();
        if (!isCompleted) uiController->EnableUI();
        co_return;
    }

    uiController->DisableUI();
    if (canRefreshHelp) {
        uiController->ShowRefreshCountPopup({this, &HexGameController::RefreshKaps},
                                            {this, &HexGameController::ShowContinuePopup});
        co_return;
    }
    co_await engine::Seconds(LAST_LOOK_TIME);
    co_await engine::Until(isSettled);
    if (moves.IsGoing(now)) LoseGame();
}

/// Nothing is on its way that could change the board, and nothing else asks for the child's attention.
bool HexGameController::IsQuiet() const {
    return !moves.AreUnderWay() && !uiController->IsDragging() && !uiController->IsPopupShown() &&
           !IsTutorialActive();
}

bool HexGameController::HasUsefulBoosters() const {
    using enum BoosterType;
    return std::ranges::any_of(std::array{MagicWand, Hamster, Fish}, [this](BoosterType type) {
        const BoosterButton* booster = uiController->GetBoosterButton(type);
        return booster && booster->IsAvailable() &&
               Tiles::TryGetBestTileForBoosterPlacement(*tilesController, *booster);
    });
}

void HexGameController::RefreshKaps() {
    moves.EndRefill();
    if (moves.IsLevelOver()) return;
    uiController->RespawnKaps(tilesController->GetAllTiles());
    backgroundObject->RemoveAnimals(
        [this](const Collection::AnimalData& data) { return uiController->HasAnimalData(data); });
    // The end of a move looks at the kaps anyway.
    if (!moves.AreUnderWay()) CheckForKapsRefresh();
}

void HexGameController::ShowContinuePopup() {
    uiController->ShowContinuePopup(levelNumber, {this, &HexGameController::RefreshKaps},
                                    {this, &HexGameController::LoseGame});
}

}
