// How a level ends, what it pays, and where the child goes from there.
#include "engine/log/Log.h"
#include "engine/sound/AudioClip.h"
#include "quillory/base/saved_data/SavedData.h"
#include "tessary/analytics/ads/AdServicesWrapper.h"
#include "tessary/analytics/GameplayAnalytics.h"
#include "tessary/analytics/OnboardingAnalytics.h"
#include "tessary/collection/kaps/DollhouseRoomTypeHelper.h"
#include "tessary/collection/UnhatchedAnimalsData.h"
#include "tessary/effects/ParticlesVfx.h"
#include "tessary/hexgame/animals/HexGameAnimalController.h"
#include "tessary/hexgame/animals/rooms/Background.h"
#include "tessary/hexgame/board/TilesController.h"
#include "tessary/hexgame/goals/RequirementsCharacterBase.h"
#include "tessary/hexgame/goals/RequirementsControllerBase.h"
#include "tessary/hexgame/level/HexGameController.h"
#include "tessary/hexgame/popups/LevelCompletedPopup.h"
#include "tessary/hexgame/puzzle/PuzzleReveal.h"
#include "tessary/hexgame/tutorial/TutorialController.h"
#include "tessary/rooms/RoomUnlockController.h"
#include "tessary/shared/audio/AudioController.h"
#include "tessary/shared/objects/Yielder.h"
#include "tessary/shared/popups/PopupsController.h"
#include "tessary/shared/progress/DollhouseTutorialProgress.h"
#include "tessary/shared/progress/HexGameData.h"
#include "tessary/shared/progress/SessionData.h"
#include "tessary/shared/transitions/SceneTransitionManager.h"
#include "tessary/shared/ui/buttons/ButtonBase.h"

using Tessary::Analytics::GameplayAnalytics;
using Tessary::Analytics::OnboardingAnalytics;
using Tessary::Shared::HexGameData;
using Tessary::Shared::UI::PopupsController;

namespace Tessary::HexGame {

namespace {

/// For the child to see what happened on the board.
constexpr float CELEBRATION_TIME = 1.5f;
constexpr float BOARD_DARKENS_TIME = 1;
constexpr vec3 OUT_OF_HEARING{0, 1000, 0};

/// What an advertisement on the way home is reported as.
std::string AdLocationOf(GoHomeLocation location) {
    switch (location) {
        case GoHomeLocation::GamePausedPopup:
            return "Game paused popup";
        case GoHomeLocation::LevelFailedPopup:
            return "Level failed popup";
        case GoHomeLocation::LevelCompletedPopup:
            return "Level completed popup";
    }
    return {};
}

}

// --- won or lost ---------------------------------------------------------------------------------

void HexGameController::WinGame() {
    if (!IsTutorialActive()) return GameOver(true);
    Run(WinAfterTutorial(moves.Now()));
}

Routine HexGameController::WinAfterTutorial(LevelMoves::Move now) {
    co_await engine::Until([this] { return !IsTutorialActive(); });
    if (moves.IsGoing(now)) GameOver(true);
}

void HexGameController::GameOver(bool won) {
    if (!moves.EndLevel()) return;
    engine::Log::Info(won ? "Game over. Won? True" : "Game over. Won? False");
    // Also takes the kap out of the child's hand.
    uiController->DisableUI();
    if (won) SaveWin();
    Run(ShowGameOver(won));
}

Routine HexGameController::ShowGameOver(bool won) {
    // A child that has paused comes back first.
    while (uiController->IsPopupShown()) co_await engine::NextFrame;
    uiController->HideActivePopup();
    requirementsCharacter->ReactToGameOver(won);
    animalController->ReactToGameOver(won);
    if (won) {
        Celebrate();
    } else {
        ShowLevelFailedPopup();
    }
}

void HexGameController::SaveWin() {
    auto& rooms = *Rooms::RoomUnlockController::Instance;
    if (!isRandomRoomType) rooms.IncrementLastUnlockedRoomUseCount();
    SetNextLevelNumber();
    if (uiController->CanShowLevelRewards()) uiController->ClaimRewards(levelNumber);
    hasNewRoom = rooms.Reinitialize().hasNewRoomToUnlock;
    wasCoreGameTutorial = IsCoreGameTutorial();
    wasCoreGameTutorialCompleted = wasCoreGameTutorial && levelNumber == 1;
    if (wasCoreGameTutorialCompleted) Shared::DollhouseTutorialProgress::TryCompleteCoreGameTutorial();
}

void HexGameController::Celebrate() {
    Shared::AudioController::PlayOnce(winSfx);
    winParticlesVfx->PlayVfx();
    uiController->HideAll(HexGameUIController::UI_HIDE_TIME);
    Goals().Hide(HexGameUIController::UI_HIDE_TIME, 0);

    const Action onCelebrated{this, &HexGameController::OnTryShowLevelRewards};
    if (!IsPuzzleLevel()) {
        Run(Shared::Yielder::Delay(CELEBRATION_TIME, onCelebrated));
        return;
    }
    // The picture is to shine; otherwise the board stays bright until the confetti has come down.
    tutorialController->ShowLevelEndOverlay(BOARD_DARKENS_TIME);
    puzzleReveal = engine::Instantiate(*puzzleRevealPrefab);
    puzzleReveal->Init(Goals().GetPuzzleSprite());
    puzzleReveal->PlayRevealAnimation(onCelebrated, false);
}

void HexGameController::OnTryShowLevelRewards() {
    tutorialController->ShowLevelEndOverlay(BOARD_DARKENS_TIME);
    // The chest and the card cover the board, where everybody goes on cheering.
    ear->SetPosition(OUT_OF_HEARING);
    if (!uiController->HasClaimedRewards()) return ShowLevelCompletedPopup();
    auto* collectButton =
        uiController->ShowLevelRewards(levelNumber, wasCoreGameTutorial, !wasCoreGameTutorial,
                                       {this, &HexGameController::ShowLevelCompletedPopup});
    if (wasCoreGameTutorial && collectButton)
        tutorialController->ShowHintHand(*collectButton, HINT_DELAY + PopupsController::POPUP_SHOW_TIME,
                                         true);
}

void HexGameController::SetNextLevelNumber() {
    GameplayAnalytics::TrackLevelCompleted(
        levelNumber, uiController->GetTotalLevelPlaytime(), IncrementLevelAttempts(levelNumber),
        uiController->GetUsedRefreshCount(), uiController->GetUsedBoosters());
    GameplayAnalytics::TrackComboCoins(levelNumber, comboCoinsCount);
    HexGameData::SetCurrentLevelNumber(levelNumber + 1);
    HexGameData::TrySetMaxLevelNumber(levelNumber + 1);
}

int HexGameController::IncrementLevelAttempts(int level) {
    const std::string key = "Level_" + std::to_string(level) + "_Attempts";
    const int attempts = Quillory::SavedData::GetInt(key, 0) + 1;
    Quillory::SavedData::SetInt(key, attempts);
    return attempts;
}

// --- popups --------------------------------------------------------------------------------------

void HexGameController::ShowLevelCompletedPopup() {
    const bool mustGoHome = hasNewRoom || Collection::UnhatchedAnimalsData::HasAnimalsToHatch();
    const bool showHome = !wasCoreGameTutorial || wasCoreGameTutorialCompleted;
    const bool showNext = wasCoreGameTutorial ? !wasCoreGameTutorialCompleted : !mustGoHome;
    LevelCompletedPopup& popup = uiController->ShowLevelCompletedPopup(
        showHome, showNext, {this, &HexGameController::LoadNextLevelAfterInterstitial}, wasCoreGameTutorial);
    if (!wasCoreGameTutorial) return;

    completedPopup = popup;
    popup.OnTrackHomeButtonClick.Add(this, &HexGameController::OnHomeButtonClick);
    popup.OnTrackNextButtonClick.Add(this, &HexGameController::OnNextButtonClick);
    tutorialController->ShowHintHand(
        wasCoreGameTutorialCompleted ? popup.HomeButton() : popup.NextLevelButton(),
        popup.GetAnimationTime() + PopupsController::POPUP_SHOW_TIME + HINT_DELAY);
}

void HexGameController::OnHomeButtonClick(bool wasAuto) {
    StopTrackingClicks();
    OnboardingAnalytics::TrackClickedHomeButton(levelNumber, wasAuto);
}

void HexGameController::OnNextButtonClick(bool wasAuto) {
    StopTrackingClicks();
    OnboardingAnalytics::TrackClickedNextButton(levelNumber, wasAuto);
}

void HexGameController::StopTrackingClicks() {
    completedPopup->OnTrackHomeButtonClick.Remove(this, &HexGameController::OnHomeButtonClick);
    completedPopup->OnTrackNextButtonClick.Remove(this, &HexGameController::OnNextButtonClick);
}

void HexGameController::ShowLevelFailedPopup() {
    uiController->ShowLevelFailedPopup({this, &HexGameController::RestartGame});
    if (!HexGameData::IsNextLevelToComplete(levelNumber)) return;
    IncrementLevelAttempts(levelNumber);
    GameplayAnalytics::TrackComboCoins(levelNumber, comboCoinsCount);
    GameplayAnalytics::TrackLevelFailed(levelNumber, uiController->GetUsedRefreshCount(),
                                        uiController->GetUsedBoosters());
}

// --- the way on ----------------------------------------------------------------------------------

void HexGameController::LoadNextLevelAfterInterstitial() {
    uiController->HideActivePopup();
    const Action next{this, &HexGameController::LoadNextLevel};
    if (wasCoreGameTutorial || !Analytics::AdServicesWrapper::PlayAdInterstitial(next, "Next level", {}))
        next();
}

void HexGameController::LoadNextLevel() {
    ClearGame();
    StartGame(0, {}, true);
}

void HexGameController::RestartGame() {
    ClearGame();
    StartGame(0, selection, false);
}

void HexGameController::ClearGame() {
    moves.EndLevel();
    uiController->HideActivePopup();
    tutorialController->HideLevelEndOverlay(0);
    winParticlesVfx->StopSfx();
    backgroundObject->ClearAnimalPositions();
    animalController->Clear();
    tilesController->Clear();
    if (puzzleReveal) puzzleReveal->Object().Destroy();
}

void HexGameController::LeavePausedLevel() {
    // A board that was cleared before the pause is won, even if the last goal was still on its way.
    if (IsLevelCompleted() && moves.EndLevel()) SaveWin();
    if (moves.IsLevelOver()) return;
    if (HexGameData::IsNextLevelToComplete(levelNumber)) {
        IncrementLevelAttempts(levelNumber);
        GameplayAnalytics::TrackComboCoins(levelNumber, comboCoinsCount);
    }
    GameplayAnalytics::TrackLevelReturn(levelNumber);
}

void HexGameController::GoHome(GoHomeLocation location, bool tryShowAd) {
    if (location == GoHomeLocation::GamePausedPopup) LeavePausedLevel();
    moves.EndLevel();
    uiController->EnableTouches(false);
    Shared::SessionData::SetEntry(Shared::SessionDataKeys::INTERSTITIAL_AD_LOCATION, AdLocationOf(location));
    Shared::SceneTransitionManager::Instance->LoadScene(Shared::Scene::Dollhouse, tryShowAd);
    Collection::DollhouseRoomTypeHelper::ClearRoomType();
}

}
