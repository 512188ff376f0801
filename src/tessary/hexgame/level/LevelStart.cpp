// How a level is built and shown, up to the moment when the child can drag the first kap.
#include "engine/drawing/Camera.h"
#include "engine/drawing/Tilemap.h"
#include "engine/log/Log.h"
#include "engine/sound/AudioClip.h"
#include "engine/time/Random.h"
#include "tessary/analytics/GameplayAnalytics.h"
#include "tessary/analytics/OnboardingAnalytics.h"
#include "tessary/collection/kaps/DollhouseRoomTypeHelper.h"
#include "tessary/collection/kaps/KapIcons.h"
#include "tessary/debugging/TessaryDebugTab.h"
#include "tessary/hexgame/animals/HexGameAnimalController.h"
#include "tessary/hexgame/animals/rooms/Background.h"
#include "tessary/hexgame/animals/rooms/RoomThemeData.h"
#include "tessary/hexgame/board/special/OccupiedEnemyTileBase.h"
#include "tessary/hexgame/board/TileData.h"
#include "tessary/hexgame/board/TilemapLoader.h"
#include "tessary/hexgame/board/TilesController.h"
#include "tessary/hexgame/camera/HexGameCameraController.h"
#include "tessary/hexgame/goals/RequirementsCharacterBase.h"
#include "tessary/hexgame/goals/RequirementsControllerBase.h"
#include "tessary/hexgame/kaps/AnimalDataHelper.h"
#include "tessary/hexgame/level/HexGameController.h"
#include "tessary/hexgame/popups/CollectPopup.h"
#include "tessary/hexgame/puzzle/PuzzlePiecesSpawner.h"
#include "tessary/hexgame/rules/levels/AllLevelsData.h"
#include "tessary/hexgame/tutorial/TutorialController.h"
#include "tessary/rooms/RoomUnlockController.h"
#include "tessary/shared/popups/PopupsController.h"
#include "tessary/shared/progress/HexGameData.h"
#include "tessary/shared/transitions/SceneTransitionManager.h"
#include "tessary/shared/ui/buttons/ButtonBase.h"

using Tessary::Collection::DollhouseRoomTypeHelper;
using Tessary::Shared::HexGameData;
using Tessary::Shared::SceneTransitionManager;
using Tessary::Shared::UI::PopupsController;

namespace Tessary::HexGame {

namespace {

constexpr float BOOSTERS_SHOW_DELAY = 0.75f;
constexpr float LEVEL_NUMBER_SHOW_TIME = 0.25f;
/// From the first tile until touches are taken.
constexpr float UI_SHOWN_DELAY = 0.75f;
constexpr float BUBBLE_SHOW_TIME = 0.5f;

}

void HexGameController::StartGame(float delay, std::optional<Selection> previous, bool reset) {
    moves.BeginLevel();
    ear->SetPosition(cameraController->SceneCamera().Object().Position());
    levelNumber = HexGameData::GetCurrentLevelNumber();
    uiController->StartCountingLevelTime();
    Analytics::GameplayAnalytics::TrackLevelStarted(levelNumber);
    if (reset) SetRoomTheme();
    comboCoinsCount = 0;

    levelData = allLevelsData->TryGetLevelData(levelNumber);
    if (levelData) requirementsType = levelData->requirementsType;
    if (previous) {
        selection = std::move(*previous);
    } else {
        const auto colorCount = levelData ? levelData->TryGetColorsCount(MAX_COLOR_COUNT) : std::nullopt;
        auto chosen = AnimalDataHelper::SelectAnimalData(false, colorCount.value_or(MAX_COLOR_COUNT),
                                                         MAX_SELECTED_ANIMAL_COUNT);
        selection = {std::move(chosen.animals), std::move(chosen.colorTypes), {}};
    }
    LoadTiles();

    const bool isNextLevelToComplete = HexGameData::IsNextLevelToComplete(levelNumber);
    isNewLevel = isNextLevelToComplete && !HexGameData::IsLastPlayedLevel(levelNumber);
    skipTutorial = Debugging::TessaryDebugTab::IsSkipTutorialEnabled();
    tryShowTutorial = !skipTutorial && levelData && isNextLevelToComplete;
    introduceEnemies = reset;

    if (!previous) AnimalDataHelper::OrderAnimalData(*tilesController, selection.animals);
    uiController->Init(
        {this, &HexGameController::TrackDraggedKap}, [game = Ref(this)] { return game->IsTutorialActive(); },
        selection.animals, levelNumber);
    InitGoals();

    uiController->EnableTouches(false);
    tilesController->HideAllTiles();
    uiController->HideAll(0);
    Goals().Hide(0, 0);
    for (const auto& enemy : NewEnemies()) tutorialController->PrepareForTileIntroduction(*enemy);
    Run(ShowLevel(delay));
}

// --- the room ------------------------------------------------------------------------------------

void HexGameController::SetRoomTheme() {
    auto roomType = DollhouseRoomTypeHelper::TryGetRoomType();
    if (!roomType || isRandomRoomType) {
        const auto theme = Rooms::RoomUnlockController::Instance->GetRoomType();
        roomType = theme.roomType;
        isRandomRoomType = theme.isRandom;
    }
    if (currentRoomType == roomType) return;

    currentRoomType = roomType;
    DollhouseRoomTypeHelper::SetRoomType(*roomType);
    const RoomThemeData& theme = FindTheme();
    if (backgroundObject) backgroundObject->Object().Destroy();
    if (requirementsCharacter) requirementsCharacter->Object().Destroy();

    tilesController->SetTileData(theme.TileData());
    backgroundObject = engine::Instantiate(theme.BackgroundPrefab());
    backgroundObject->SetTilemap(tilesController->Tilemap());
    requirementsCharacter = engine::Instantiate(theme.RequirementsCharacterPrefab());
    tutorialController->SetReferences(*backgroundObject, *requirementsCharacter);

    const auto icons = kapIconDataList->TryGetIconDataList(*roomType);
    Goals().SetReferences(icons, theme.TileData());
    uiController->SetCollectPopupReferences(icons, theme.TileData());
}

const RoomThemeData& HexGameController::FindTheme() const {
    for (const auto& theme : roomThemeDataList)
        if (theme->RoomType() == currentRoomType) return *theme;
    return *engine::Random::Pick(roomThemeDataList);
}

// --- the board -----------------------------------------------------------------------------------

void HexGameController::LoadTiles() {
    Tiles::TilemapLoader& loader = tilesController->TilemapLoader();
    tilesController->SetSelectedColorTypes(selection.colorTypes);
    const std::vector<engine::ivec3> paintedCells = loader.OnBeforeLoad();

    Asset<Tiles::LevelData> level = levelData;
    if (level) {
        selection.gridLayoutData = {};
    } else if (!selection.gridLayoutData) {
        selection.gridLayoutData = allLevelsData->TryGetGridLayoutData(levelNumber);
        if (!selection.gridLayoutData) {
            level = allLevelsData->TryGetRandomLevelData(levelNumber);
            if (level) engine::Log::Info("Loading random level");
        }
    }

    const Tiles::TilemapLoader::CellsCallback onHiddenCells{this, &HexGameController::TrySpawnPuzzlePieces};
    if (level) {
        loader.Load(*level, selection.colorTypes, selection.animals, onHiddenCells);
    } else if (selection.gridLayoutData) {
        loader.Load(*selection.gridLayoutData, selection.colorTypes, selection.animals, onHiddenCells);
    } else {
        engine::Log::Warning("Couldn't get level data or grid layout data for " +
                             std::to_string(levelNumber) + ". Loading random grid.");
        loader.LoadRandom(paintedCells, selection.colorTypes, selection.animals, onHiddenCells);
    }
    KeepToColorsOnBoard();
    tilesController->UpdateEmptyTilesAnimalPlacement(false);
}

/// Spawners and enemies lay tiles, too. One in a colour that the board began without would be no goal.
void HexGameController::KeepToColorsOnBoard() {
    const Tiles::ColorCount counts = tilesController->GetLoadedTilesColorCountDictionary();
    if (counts.Size() == 0) return;
    TileColors colors = selection.colorTypes;
    std::erase_if(colors, [&](TileColorType color) { return !counts.Contains(color); });
    tilesController->SetSelectedColorTypes(std::move(colors));
}

void HexGameController::TrySpawnPuzzlePieces(const std::vector<engine::ivec3>& cells) {
    if (IsPuzzleLevel()) {
        puzzlePiecesSpawner->SpawnPuzzlePieces(cells, puzzlePiecesCount);
        tilesController->SetPuzzleCells(puzzlePiecesSpawner->GetPuzzleCells());
        tilesController->UpdateEmptyTilesPuzzleMasks();
    } else {
        puzzlePiecesSpawner->SpawnPuzzlePieces({}, 0);
        tilesController->SetPuzzleCells({});
    }
}

void HexGameController::InitGoals() {
    using enum RequirementsType;
    const CustomTileCount spawnerCount = SpawnerCount();
    const int piecesCount = puzzlePiecesSpawner->SpawnedPiecesCount();
    // A level without a kind of its own keeps the last one, which its board may have nothing for.
    if ((requirementsType == TileSpawner && spawnerCount.empty()) ||
        (requirementsType == Puzzle && piecesCount == 0))
        requirementsType = Default;

    requirementsCharacter->Init();
    RequirementsControllerBase& goals = Goals();
    const Action win{this, &HexGameController::WinGame};
    switch (requirementsType) {
        case TileSpawner:
            return goals.Init(TileSpawner, spawnerCount, win);
        case Puzzle:
            return goals.Init(piecesCount, win);
        case Default:
            return goals.Init(tilesController->GetLoadedTilesColorCountDictionary(), {}, win);
    }
}

HexGameController::CustomTileCount HexGameController::SpawnerCount() const {
    constexpr auto Spawner = Tiles::CustomCellTileType::SpawnerTile;
    const int count = tilesController->GetLoadedCustomTilesCount(Spawner);
    return count == 0 ? CustomTileCount{} : CustomTileCount{{Spawner, count}};
}

std::vector<Ref<Tiles::TileBase>> HexGameController::NewEnemies() const {
    std::vector<Ref<Tiles::TileBase>> enemies;
    if (!introduceEnemies) return enemies;
    for (const auto type : {Tiles::TileEnemyType::BitterApple, Tiles::TileEnemyType::AnnoyingAlien})
        if (auto* enemy = tilesController->CanIntroduceNewMechanics(type, ALWAYS_INTRODUCE_ENEMY_TILES))
            enemies.emplace_back(*enemy);
    return enemies;
}

// --- what the child sees -------------------------------------------------------------------------

Routine HexGameController::ShowLevel(float delay) {
    using UI = HexGameUIController;
    co_await engine::Seconds(delay);
    // The board falls in before the child's eyes, not behind the loading screen.
    co_await engine::Until([] {
        return !SceneTransitionManager::Instance || !SceneTransitionManager::Instance->IsTransitioning();
    });
    tilesController->ShowAllTiles();
    uiController->ShowRefreshCount(UI::UI_SHOW_TIME, UI::UI_SHOW_DELAY_TIME);
    uiController->ShowKapsController(UI::UI_SHOW_TIME, UI::UI_SHOW_DELAY_TIME);
    uiController->ShowPauseButton(UI::UI_SHOW_TIME, UI::UI_SHOW_DELAY_TIME);
    if (skipTutorial || levelNumber > 1)
        uiController->ShowBoostersController(UI::UI_SHOW_TIME, BOOSTERS_SHOW_DELAY);
    uiController->SetLevelNumber(levelNumber);
    uiController->ShowLevelNumber(LEVEL_NUMBER_SHOW_TIME, 0);

    co_await engine::Seconds(UI_SHOWN_DELAY);
    // A child may have been quick to pause.
    co_await engine::Until([this] { return !uiController->IsPopupShown(); });
    uiController->EnableTouches(true);
    ShowCollectPopup();
}

void HexGameController::ShowCollectPopup() {
    const bool showBoosters =
        !(tryShowTutorial && TutorialController::IsBoosterTutorial(levelData->tutorialType));
    const Action onClosed{this, &HexGameController::OnCollectPopupClosed};
    const RequirementsControllerBase& goals = Goals();

    CollectPopup& popup = uiController->ShowCollectPopup();
    collectPopup = popup;
    switch (requirementsType) {
        case RequirementsType::TileSpawner:
            popup.Init(SpawnerCount(), onClosed, showBoosters);
            break;
        case RequirementsType::Puzzle:
            popup.Init(goals.GetPuzzleSprite(), puzzlePiecesSpawner->SpawnedPiecesCount(), onClosed,
                       showBoosters);
            break;
        case RequirementsType::Default:
            popup.Init(tilesController->GetLoadedTilesColorCountDictionary(), onClosed, showBoosters);
            break;
    }
    if (IsCoreGameTutorial())
        tutorialController->ShowHintHand(*popup.CloseButton(),
                                         HINT_DELAY + PopupsController::POPUP_SHOW_TIME);
}

void HexGameController::OnCollectPopupClosed() {
    if (IsCoreGameTutorial()) {
        const bool wasAuto = collectPopup->CloseButton()->ClickWasAuto();
        Analytics::OnboardingAnalytics::TrackClickedCollectButton(levelNumber, wasAuto);
    }
    const auto enemies = NewEnemies();
    if (enemies.empty()) return OnEnemiesIntroduced();
    uiController->EnableTouches(false);
    uiController->DisableUI();
    tutorialController->IntroduceTiles(enemies, {this, &HexGameController::OnEnemiesIntroduced});
}

void HexGameController::OnEnemiesIntroduced() {
    Run(BeginPlay(moves.Now()));
}

Routine HexGameController::BeginPlay(LevelMoves::Move now) {
    // A child may have paused meanwhile.
    while (uiController->IsPopupShown()) co_await engine::NextFrame;
    // It went home. What the level grants is paid the next time.
    if (!moves.IsGoing(now)) co_return;
    uiController->EnableTouches(true);
    CheckForKapsRefresh();
    ContinueGame();
    for (const auto& tile : NewEnemies()) {
        const auto& enemy = static_cast<const Tiles::OccupiedEnemyTileBase&>(*tile);
        if (enemy.EnemyType() == Tiles::TileEnemyType::BitterApple)
            HexGameData::SetBitterAppleMechanicsAsIntroduced();
        else
            HexGameData::SetAnnoyingAlienMechanicsAsIntroduced();
    }
}

void HexGameController::ContinueGame() {
    Goals().Show(BUBBLE_SHOW_TIME, 0);
    uiController->EnableBoostersAnimation(true);
    if (!tryShowTutorial) return TryShowNotification();

    const bool isPlainFirstLevel = IsCoreGameTutorial() && levelData->tutorialType == TutorialType::None;
    tutorialController->StartTutorial(
        isPlainFirstLevel ? TutorialType::QuickKapDrag : levelData->tutorialType, 0, {},
        {this, &HexGameController::TryShowNotification});
}

void HexGameController::TryShowNotification() {
    HexGameData::SetLastPlayedLevelNumber(levelNumber);
    if (!levelData || !isNewLevel) return;
    uiController->AddRefreshCount(levelData->refreshCount);
    uiController->AddBoosters(levelData->boostersCount, levelData->randomBoosterCount);
}

}
