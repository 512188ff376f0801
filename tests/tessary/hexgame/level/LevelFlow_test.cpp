#include "engine/drawing/SortingGroup.h"
#include "engine/sound/AudioClip.h"
#include "engine/sound/HeardSounds.h"
#include "tessary/collection/kaps/DollhouseRoomTypeHelper.h"
#include "tessary/hexgame/animals/Animal.h"
#include "tessary/hexgame/animals/HexGameAnimalController.h"
#include "tessary/hexgame/board/special/SpawnerTile.h"
#include "tessary/hexgame/board/tiles/EmptyTileBase.h"
#include "tessary/hexgame/board/tiles/OccupiedColorTile.h"
#include "tessary/hexgame/boosters/BoosterVfxPool.h"
#include "tessary/hexgame/boosters/BoosterVfxSet.h"
#include "tessary/hexgame/kaps/KapHintLine.h"
#include "tessary/hexgame/level/LevelStage.h"
#include "tessary/hexgame/tutorial/TutorialController.h"
#include "tessary/shared/audio/AudioController.h"
#include "tessary/shared/progress/HexGameData.h"
#include "tessary/shared/transitions/SceneTransitionManager.h"
#include "tessary/shared/ui/buttons/ButtonBase.h"

using testing::ElementsAre;
using testing::IsEmpty;
using testing::SizeIs;

namespace Tessary::HexGame {

class LevelFlow : public LevelStage {};

/// Nothing but fruit, which one hit takes.
constexpr int FRUIT_LEVEL = 28;
/// From 13 on, every second board is made anew.
constexpr int GENERATED_LEVEL = 13;
constexpr int SPAWNER_LEVEL = 18;
constexpr int LEVEL_WITHOUT_LESSON = 6;

// --- moves -----------------------------------------------------------------------------------------------

TEST_F(LevelFlow, MovesThatOverlapCostOneRefreshWhenTheLastHitHasLanded) {
    Play(GENERATED_LEVEL);
    KeepKaps(2);
    const int refreshes = Refreshes();
    PlayKap();
    // The other kap moves up first.
    RunFor(0.3);
    PlayKap();
    EXPECT_FALSE(ui->HasKaps());
    EXPECT_TRUE(IsAnyTileHit());
    RunUntil([this] { return ui->IsPopupShown(); });
    EXPECT_FALSE(IsAnyTileHit());
    EXPECT_FALSE(Scenes::Find<HexGameAnimalController>()->IsAnyDoingDamage());
    RunFor(4);
    EXPECT_EQ(Refreshes(), refreshes - 1);
    EXPECT_TRUE(ui->HasKaps());
    EXPECT_TRUE(tray->IsInteractable());
}

TEST_F(LevelFlow, ABoosterThatEndsWhileNewKapsComeCostsNoOtherRefresh) {
    Play(GENERATED_LEVEL);
    KeepKaps(1);
    const int refreshes = Refreshes();
    PlayKap();
    RunUntil([this] { return ui->IsPopupShown(); });
    const auto tile = board->GetTilesThatCanBeTargeted().front();
    ui->BoostersController().OnSpawnBooster(nullptr, nullptr, tile.Get(), {tile});
    RunFor(4);
    EXPECT_EQ(Refreshes(), refreshes - 1);
    EXPECT_TRUE(tray->IsInteractable());
}

TEST_F(LevelFlow, AMoveIsNotOverWhileATileIsInTheAir) {
    Play(GENERATED_LEVEL);
    KeepKaps(1);
    const int refreshes = Refreshes();
    PlayKap();
    const auto landing = board->GetAvailableEmptyTiles().front();
    board->SetAsReserved(*landing);
    RunFor(8);
    EXPECT_FALSE(ui->IsPopupShown());
    board->RemoveReservedTile(*landing);
    RunFor(4);
    EXPECT_EQ(Refreshes(), refreshes - 1);
}

TEST_F(LevelFlow, AMoveEndsEvenWhenItsAnimalHadToMakeRoom) {
    Play(GENERATED_LEVEL);
    KeepKaps(1);
    const int refreshes = Refreshes();
    PlayKap();
    const auto& animals = *Scenes::Find<HexGameAnimalController>();
    RunUntil([&] { return animals.IsAnyDoingDamage(); });
    Scenes::Find<Animal>()->ReturnToPool();
    RunFor(8);
    EXPECT_EQ(Refreshes(), refreshes - 1);
}

TEST_F(LevelFlow, TilesThatComeLaterAreGoals) {
    Play(1);
    game->ClearGame();
    const auto animals = Collection::AnimalManager::Instance->GetAllUnlockedAnimals();
    game->StartGame(0, HexGameController::Selection{animals, Tiles::TileColorLogic::GetColors(), {}}, false);
    const auto goals = board->GetLoadedTilesColorCountDictionary();
    EXPECT_LT(goals.Size(), Tiles::TileColorLogic::GetColors().size());
    for (const auto color : board->SelectedColorTypes()) EXPECT_TRUE(goals.Contains(color));
}

// --- when no kap helps any more ----------------------------------------------------------------------------

TEST_F(LevelFlow, ATrayThatCanHitNothingIsAsGoodAsEmpty) {
    using enum TileColorType;
    Play(GENERATED_LEVEL);
    const int refreshes = Refreshes();
    auto animals = AnimalsOf(Blue);
    ShutOut(Blue, Green);
    tray->RespawnKaps(board->GetAllTiles(), animals);
    ASSERT_TRUE(ui->HasKaps());
    ASSERT_FALSE(ui->HasUsefulKaps());

    // Others of the level could still play.
    animals.push_back(AnimalsOf(Green).front());
    tray->RespawnKaps(board->GetAllTiles(), animals);
    const Ref<Kap> useful = tray->SpawnedKaps().back();
    ASSERT_EQ(useful->AnimalData().ColorTypes, TileColors{Green});
    EXPECT_TRUE(ui->HasUsefulKaps());
    MakeEmptyMove();
    RunFor(3);
    EXPECT_EQ(Refreshes(), refreshes);
}

TEST_F(LevelFlow, ALevelIsLostOnlyWhenNeitherKapsNorBoostersHelp) {
    using enum TileColorType;
    Play(GENERATED_LEVEL);
    const int refreshes = Refreshes();
    SetBoosters(1);
    ShutOut(Blue, Green);
    tray->RespawnKaps(board->GetAllTiles(), AnimalsOf(Blue));
    MakeEmptyMove();
    RunFor(5);
    EXPECT_THAT(ends, IsEmpty());
    EXPECT_TRUE(ui->BoostersController().IsInteractable());

    SetBoosters(0);
    MakeEmptyMove();
    WaitFor("FailedPopup");
    EXPECT_THAT(ends, ElementsAre("Game over. Won? False"));
    EXPECT_EQ(Refreshes(), refreshes) << "it would have helped nobody";
}

TEST_F(LevelFlow, ABoardThatABoosterClearsWhileNewKapsComeIsWon) {
    Play(FRUIT_LEVEL);
    KeepKaps(1);
    PlayKap();
    RunUntil([this] { return ui->IsPopupShown(); });
    RunFor(1.5);
    const auto tiles = board->GetTilesThatCanBeTargeted();
    ui->BoostersController().OnSpawnBooster(
        &ui->GetBoosterButton(BoosterType::Hamster)->Booster(),
        Scenes::Find<BoosterVfxPool>()->TryGetVfx(BoosterType::Hamster, nullptr), tiles.front().Get(), tiles);
    RunUntil([this] { return !ends.empty(); });
    EXPECT_THAT(ends, ElementsAre("Game over. Won? True"));
}

TEST_F(LevelFlow, ABoosterInTheHandComesBeforeNewKaps) {
    Play(FRUIT_LEVEL);
    SetBoosters(1);
    KeepKaps(1);
    const int refreshes = Refreshes();
    PlayKap();
    const BoosterButton& booster = *ui->GetBoosterButton(BoosterType::Hamster);
    Touches::Press(Touches::Mouse, vec2(ui->UICamera().WorldToScreen(booster.Position())));
    RunFor(8);
    EXPECT_TRUE(booster.IsDragging());
    EXPECT_FALSE(ui->IsPopupShown());
    Touches::Release(Touches::Mouse);
    RunFor(5);
    EXPECT_EQ(Refreshes(), refreshes - 1);
}

TEST_F(LevelFlow, NoBoosterCanBeTakenWhileNewKapsCome) {
    Play(FRUIT_LEVEL);
    SetBoosters(1);
    const BoosterButton& booster = *ui->GetBoosterButton(BoosterType::Hamster);
    EXPECT_TRUE(booster.CanDrag());
    KeepKaps(1);
    PlayKap();
    RunUntil([this] { return ui->IsPopupShown(); });
    EXPECT_FALSE(booster.CanDrag());
    RunFor(5);
    EXPECT_TRUE(booster.CanDrag());
}

/// Drops any kap anywhere, as long as it hits something. New ones come when the game brings them.
TEST_F(LevelFlow, ACarelessChildNeverComesToADeadEnd) {
    const auto dropAnyKap = [this] {
        std::vector<std::pair<Ref<Kap>, Ref<Tiles::EmptyTileBase>>> moves;
        for (const auto& kap : tray->SpawnedKaps())
            for (const auto& cell : board->GetAllTiles<Tiles::EmptyTileBase>())
                if (kap->CanDrag() && cell->CanPlaceAnimal() &&
                    !board->GetAnimalTargetTiles(*cell, kap->AnimalData().ColorTypes).empty())
                    moves.emplace_back(kap, cell);
        if (moves.empty()) return false;
        const auto [kap, cell] = engine::Random::Pick(moves);
        Grab(*kap);
        Drop(*cell);
        return true;
    };
    const auto scroll = [this] {
        const vec2 arrow(ui->UICamera().WorldToScreen(tray->Object().Child("Down")->Position()));
        Drag(arrow, arrow);
        RunFor(0.3);
    };
    SavedData::SetInt("RefreshCount", 1000);
    for (const int level : {6, 8, 11, 12, 13, 15, 20, 26, 28, 31, 32, 33}) {
        SCOPED_TRACE(level);
        ends.clear();
        Play(level);
        SetBoosters(0);
        int idle = 0;
        while (ends.empty()) {
            if (dropAnyKap()) {
                idle = 0;
            } else {
                ASSERT_LT(++idle, 60) << "nothing can be done, and nothing happens";
                if (!ui->IsPopupShown() && ui->HasUsefulKaps()) scroll();
            }
            RunFor(0.5);
        }
        WaitForEnd();
    }
}

// --- pauses ------------------------------------------------------------------------------------------------

TEST_F(LevelFlow, NewKapsWaitForTheEndOfAPause) {
    Play(GENERATED_LEVEL);
    KeepKaps(1);
    const int refreshes = Refreshes();
    PlayKap();
    ui->OnPauseButtonClick();
    RunFor(10);
    EXPECT_TRUE(Popup("PausePopup").IsActive());
    EXPECT_EQ(Refreshes(), refreshes);
    Click("PausePopup", "PlayOnButton");
    RunFor(5);
    EXPECT_EQ(Refreshes(), refreshes - 1);
}

TEST_F(LevelFlow, AWinIsSavedDuringAPauseAndCelebratedAfterIt) {
    Play(SPAWNER_LEVEL);
    DestroyAll<Tiles::SpawnerTile>();
    ui->OnPauseButtonClick();
    RunFor(10);
    EXPECT_EQ(HexGameData::GetCurrentLevelNumber(), SPAWNER_LEVEL + 1);
    EXPECT_TRUE(Popup("PausePopup").IsActive());
    Click("PausePopup", "PlayOnButton");
    WaitFor("CompletedPopup");
}

TEST_F(LevelFlow, WhoeverGoesHomeFromAClearedBoardHasWon) {
    Play(SPAWNER_LEVEL);
    DestroyAll<Tiles::SpawnerTile>();
    ui->OnPauseButtonClick();
    EXPECT_THAT(ends, IsEmpty()) << "the last goal is still on its way";
    Click("PausePopup", "HomeButton");
    EXPECT_EQ(HexGameData::GetCurrentLevelNumber(), SPAWNER_LEVEL + 1);
    EXPECT_EQ(Attempts(SPAWNER_LEVEL), 1);
}

TEST_F(LevelFlow, WhoeverGoesHomeBeforeTheChestOpensHasItsAnimalsInTheCollection) {
    const auto& manager = *Collection::AnimalManager::Instance;
    for (const double pause : {0, 10}) {
        SCOPED_TRACE(pause > 0 ? "the win was saved during the pause" : "the last goal was still on its way");
        const std::size_t before = manager.GetAllUnlockedAnimalKeys().size();
        Play(SPAWNER_LEVEL);
        DestroyAll<Tiles::SpawnerTile>();
        ui->OnPauseButtonClick();
        RunFor(pause);
        Click("PausePopup", "HomeButton");
        WaitForScene();
        EXPECT_GT(manager.GetAllUnlockedAnimalKeys().size(), before);
        for (const auto& animal : manager.GetAllAnimalsData()) {
            EXPECT_EQ(animal->PiecesHeldBack, 0) << animal->FullKey();
            EXPECT_EQ(animal->IsUnlocked, manager.IsAnimalUnlocked(animal->FullKey())) << animal->FullKey();
        }
    }
}

// --- the end -----------------------------------------------------------------------------------------------

TEST_F(LevelFlow, AMoveThatEndsAfterTheWinChangesNothing) {
    Play(SPAWNER_LEVEL);
    KeepKaps(1);
    const int refreshes = Refreshes();
    DestroyAll<Tiles::SpawnerTile>();
    // The last goal is still on its way.
    PlayKap();
    EXPECT_FALSE(ui->HasKaps());
    EXPECT_THAT(ends, IsEmpty());
    WaitFor("CompletedPopup");
    RunFor(8);
    EXPECT_THAT(ends, ElementsAre("Game over. Won? True"));
    EXPECT_EQ(Refreshes(), refreshes);
    EXPECT_TRUE(Popup("CompletedPopup").IsActive());
    EXPECT_EQ(HexGameData::GetCurrentLevelNumber(), SPAWNER_LEVEL + 1);
    EXPECT_EQ(Attempts(SPAWNER_LEVEL), 1);
}

TEST_F(LevelFlow, ConfettiFallsOnABrightBoardAndOnNobodysFace) {
    Play(SPAWNER_LEVEL);
    PlayKap();
    RunUntil([this] { return !game->IsMoveUnderWay(); });
    DestroyAll<Tiles::SpawnerTile>();
    RunUntil([this] { return !ends.empty(); });
    RunFor(1.3);
    const auto& confetti = Scenes::FindObject("WinEffect")->Get<engine::SortingGroup>();
    EXPECT_GT(Scenes::Find<Animal>()->GetSortingOrder(), confetti.order);
    EXPECT_EQ(Scenes::Find<TutorialController>()->OverlayStrength(), 0);
    WaitForEnd();
}

TEST_F(LevelFlow, TheBoardIsHeardAsLongAsItIsSeen) {
    using Shared::AudioController;
    Play(SPAWNER_LEVEL);
    AudioController::Instance->ToggleMusic(false);
    AudioController::PlaySoundOnObject(Asset<engine::AudioClip>::Load("animals/sing-1"), &game->Object(),
                                       {.spatial = true, .loop = true});
    EXPECT_THAT(engine::HeardAfterFrame({1}), SizeIs(1));

    DestroyAll<Tiles::SpawnerTile>();
    WaitFor("CompletedPopup");
    RunFor(3);
    EXPECT_THAT(engine::HeardAfterFrame({}), IsEmpty()) << "the card covers it";
    game->LoadNextLevel();
    WaitFor("GoalsPopup");
    EXPECT_THAT(engine::HeardAfterFrame({1}), SizeIs(1));
}

TEST_F(LevelFlow, WhatALessonLetsTheChildDragShowsItsWayInTheLight) {
    // The pearls wait in the tray, which the lesson darkens.
    Play(6);
    RunFor(3);
    PlayKap();
    RunFor(5);
    HexGameData::SetCurrentLevelNumber(7);
    HexGameData::TrySetMaxLevelNumber(7);
    game->LoadNextLevel();
    WaitFor("GoalsPopup");
    CloseGoals();
    RunUntil([] { return IsHandShown(); });
    const vec2 cell(Hand().EndPos());
    Touches::Press(Touches::Mouse, vec2(Hand().StartPos()));
    RunFrames(4);
    Touches::Move(Touches::Mouse, cell);
    RunFrames(4);
    const auto ways = ui->Object().FindAllInChildren<KapHintLine>();
    EXPECT_FALSE(ways.empty());
    for (const auto* way : ways) EXPECT_EQ(way->Object().Get<engine::LineRenderer>().State().shade, 0u);
}

TEST_F(LevelFlow, TheWinTakesTheKapOutOfTheHand) {
    Play(SPAWNER_LEVEL);
    DestroyAll<Tiles::SpawnerTile>();
    const Ref<Kap> kap = tray->SpawnedKaps().front();
    const Tiles::EmptyTileBase* cell = CellFor(kap->AnimalData());
    Grab(*kap);
    EXPECT_TRUE(tray->IsDragging());
    RunUntil([this] { return !ends.empty(); });
    EXPECT_FALSE(tray->IsDragging());
    Drop(*cell);
    EXPECT_FALSE(cell->HasAnimal());
}

TEST_F(LevelFlow, ABoardWithoutItsKindOfGoalIsWonByItsColours) {
    Play(SPAWNER_LEVEL);
    HexGameData::SetCurrentLevelNumber(SPAWNER_LEVEL + 1);
    game->LoadNextLevel();
    WaitFor("GoalsPopup");
    CloseGoals();
    EXPECT_THAT(board->GetAllTiles<Tiles::SpawnerTile>(), IsEmpty());
    DestroyAll<Tiles::TileBase>();
    RunFor(4);
    EXPECT_THAT(ends, ElementsAre("Game over. Won? True"));
}

TEST_F(LevelFlow, ALostLevelBeginsAgainWithTheSameAnimalsColoursAndShape) {
    SavedData::SetInt("RefreshCount", 0);
    Play(GENERATED_LEVEL);
    const auto colors = board->SelectedColorTypes();
    const auto animals = AnimalsInTray();
    const auto cells = Cells();
    KeepKaps(1);
    PlayKap();
    WaitFor("ContinuePopup");
    EXPECT_THAT(ends, IsEmpty());
    Click("ContinuePopup", "CloseButton");
    WaitFor("FailedPopup");
    EXPECT_THAT(ends, ElementsAre("Game over. Won? False"));
    EXPECT_EQ(Attempts(GENERATED_LEVEL), 1);

    Click("FailedPopup", "RestartButton");
    WaitFor("GoalsPopup");
    EXPECT_EQ(board->SelectedColorTypes(), colors);
    EXPECT_EQ(AnimalsInTray(), animals);
    EXPECT_EQ(Cells(), cells);
    CloseGoals();
    EXPECT_TRUE(tray->IsInteractable());
}

// --- coming and going --------------------------------------------------------------------------------------

TEST_F(LevelFlow, ANewLevelPaysItsGrantOnceAndGoingHomeCountsAsAnAttempt) {
    Enter(LEVEL_WITHOUT_LESSON);
    const int refreshes = Refreshes();
    CloseGoals();
    EXPECT_EQ(Refreshes(), refreshes + 1);
    ui->OnPauseButtonClick();
    WaitFor("PausePopup");
    Click("PausePopup", "HomeButton");
    EXPECT_EQ(Attempts(LEVEL_WITHOUT_LESSON), 1);
    EXPECT_FALSE(Collection::DollhouseRoomTypeHelper::TryGetRoomType());
    WaitForScene();

    Play(LEVEL_WITHOUT_LESSON);
    EXPECT_EQ(Refreshes(), refreshes + 1);
}

TEST_F(LevelFlow, WhoeverLeavesDuringAnIntroductionGetsTheGrantTheNextTime) {
    constexpr int AppleLevel = 9;
    Enter(AppleLevel);
    const int refreshes = Refreshes();
    Click("GoalsPopup", "CloseButton");
    RunFor(0.2);
    ui->OnPauseButtonClick();
    WaitFor("PausePopup");
    Click("PausePopup", "HomeButton");
    WaitForScene();
    EXPECT_FALSE(HexGameData::IsLastPlayedLevel(AppleLevel));

    Play(AppleLevel);
    RunUntil([] { return HexGameData::IsLastPlayedLevel(AppleLevel); });
    RunFor(3);
    EXPECT_GT(Refreshes(), refreshes);
}

TEST_F(LevelFlow, OnTheFirstLevelAHandPointsAtTheButtonThatLeadsOn) {
    Enter(1);
    const auto isShown = [] { return Hand().State() != Shared::UI::HintState::Hidden; };
    RunFor(9.5);
    EXPECT_FALSE(isShown());
    RunFor(1);
    EXPECT_TRUE(isShown());
    CloseGoals();
    RunFor(0.2);
    EXPECT_FALSE(isShown());

    // Now it shows how to play.
    RunUntil(IsHandShown);
    FollowHand();
    EXPECT_TRUE(SavedData::HasKey("TrackedEvent_Dragged 1st flip (Level 1)_"));
}

TEST_F(LevelFlow, LaterLevelsAreNoPartOfTheOnboarding) {
    Play(2);
    PlayKap();
    EXPECT_FALSE(SavedData::HasKey("TrackedEvent_Dragged 1st flip (Level 2)_"));
}

}
