#include <gmock/gmock.h>

#include <set>
#include <thread>

#include "engine/drawing/Camera.h"
#include "engine/input/Touch.h"
#include "engine/log/Log.h"
#include "engine/Stage.h"
#include "engine/window/Screen.h"
#include "quillory/base/saved_data/SavedData.h"
#include "quillory/base/touch/TouchControls.h"
#include "tessary/collection/AnimalManager.h"
#include "tessary/collection/kaps/DollhouseRoomTypeHelper.h"
#include "tessary/hexgame/board/EmptyTileBase.h"
#include "tessary/hexgame/board/OccupiedColorTile.h"
#include "tessary/hexgame/board/special/SpawnerTile.h"
#include "tessary/hexgame/board/TilesController.h"
#include "tessary/hexgame/play/boosters/BoostersController.h"
#include "tessary/hexgame/play/HexGameController.h"
#include "tessary/hexgame/play/kaps/Kap.h"
#include "tessary/hexgame/play/kaps/KapsController.h"
#include "tessary/hexgame/presentation/animals/Animal.h"
#include "tessary/hexgame/presentation/animals/HexGameAnimalController.h"
#include "tessary/shared/progress/HexGameData.h"
#include "tessary/shared/transitions/SceneTransitionManager.h"
#include "tessary/shared/ui/buttons/ButtonBase.h"
#include "tessary/shared/ui/hints/HintHand.h"

using engine::Scenes;
using engine::Touches;
using Quillory::SavedData;
using Tessary::Shared::HexGameData;
using Tessary::Shared::SceneTransitionManager;
using Tessary::Shared::UI::ButtonBase;
using testing::ElementsAre;
using testing::IsEmpty;

namespace Tessary::HexGame {

/// The real scene of a level, and a finger.
class LevelFlow : public engine::Stage {
protected:
    LevelFlow() {
        engine::Window::Resize({1280, 720});
        SavedData::Init(false);
        SceneObject& touches = SceneObject::Create("Touches");
        touches.SetPersistent();
        touches.Add<Quillory::TouchControls>();
        engine::Instantiate(engine::Templates::Load("frame/game-root"));
        RunFrames(1);
        engine::Log::OnMessage.Add(engine::Forever, [this](const engine::LogMessage& message) {
            if (message.text.starts_with("Game over")) ends.push_back(message.text);
        });
    }

    // --- a level ---------------------------------------------------------------------------------
    /// Up to its goals.
    void Enter(int level) {
        HexGameData::SetCurrentLevelNumber(level);
        HexGameData::TrySetMaxLevelNumber(level);
        SceneTransitionManager::Instance->LoadScene(Shared::Scene::HexGame, false);
        WaitForScene();
        game = Scenes::Find<HexGameController>();
        ui = Scenes::Find<HexGameUIController>();
        board = Scenes::Find<Tiles::TilesController>();
        tray = Scenes::Find<KapsController>();
        WaitFor("GoalsPopup");
    }
    /// Until the child can play.
    void CloseGoals() {
        Click("GoalsPopup", "CloseButton");
        RunFor(0.2);
        RunUntil([this] { return !ui->IsPopupShown(); });
    }
    void Play(int level) {
        Enter(level);
        CloseGoals();
    }
    /// Scenes load in real time.
    static void WaitForScene() {
        while (SceneTransitionManager::Instance->IsTransitioning()) {
            RunFrames(1);
            std::this_thread::sleep_for(std::chrono::milliseconds(1));
        }
    }
    void RunUntil(const std::function<bool()>& condition) {
        constexpr int Patience = 60 * 20;
        for (int frame = 0; frame < Patience; ++frame) {
            if (condition()) return;
            RunFrames(1);
        }
        FAIL() << "nothing happens any more";
    }

    // --- popups ----------------------------------------------------------------------------------
    SceneObject& Popup(const std::string& name) const { return *ui->Object().Child("Canvas/Popups/" + name); }
    void WaitFor(const std::string& popup) {
        RunUntil([&] { return Popup(popup).IsActive(); });
        RunFor(0.6);
    }
    void Click(const std::string& popup, const std::string& name) {
        for (ButtonBase* button : Popup(popup).FindAllInChildren<ButtonBase>())
            if (button->Object().name == name) return button->Click();
        FAIL() << popup << " has no " << name;
    }

    // --- the finger ------------------------------------------------------------------------------
    void Grab(const Kap& kap) {
        Touches::Press(Touches::Mouse, vec2(ui->UICamera().WorldToScreen(kap.Object().Position())));
        RunFrames(4);
    }
    void Drop(const Tiles::TileBase& tile) {
        // The finger holds a kap below its middle.
        constexpr vec2 Below{0, 45};
        const vec3 cell = board->GetCellWorldPosition(tile.Cell());
        Touches::Move(Touches::Mouse, vec2(engine::Camera::Main()->WorldToScreen(cell)) - Below);
        RunFrames(1);
        Touches::Release(Touches::Mouse);
        RunFrames(2);
    }
    /// A free cell from which this animal would hit something.
    Tiles::EmptyTileBase* CellFor(const Collection::AnimalData& animal) const {
        for (const auto& cell : board->GetAllTiles<Tiles::EmptyTileBase>())
            if (cell->CanPlaceAnimal() && !board->GetAnimalTargetTiles(*cell, animal.ColorTypes).empty())
                return cell.Get();
        return nullptr;
    }
    void PlayKap() {
        for (const Ref<Kap> kap : tray->SpawnedKaps()) {
            const Tiles::EmptyTileBase* cell = CellFor(kap->AnimalData());
            if (!cell) continue;
            Grab(*kap);
            return Drop(*cell);
        }
        FAIL() << "no kap can be used";
    }
    /// Leaves the first useful animals in the tray, which a refill brings again.
    void KeepKaps(std::size_t count) {
        Collection::AnimalDataList animals = AnimalsInTray();
        std::erase_if(animals, [this](const auto& animal) { return !CellFor(*animal); });
        ASSERT_GE(animals.size(), count);
        animals.resize(count);
        tray->RespawnKaps(board->GetAllTiles(), animals);
        RunFor(0.5);
    }
    Collection::AnimalDataList AnimalsInTray() const {
        Collection::AnimalDataList animals = Collection::AnimalManager::Instance->GetAllAnimalsData();
        std::erase_if(animals, [this](const auto& animal) { return !ui->HasAnimalData(*animal); });
        return animals;
    }

    // --- the board -------------------------------------------------------------------------------
    /// As if somebody else hit them, until none is left.
    template <class T>
    void DestroyAll() {
        RunUntil([this] {
            const auto tiles = board->GetAllTiles<T>();
            for (const auto& tile : tiles) {
                if (tile->IsEmpty() || !tile->CanBeTargetedByAny()) continue;
                tile->Target(true);
                board->DamageTile(*tile);
            }
            return std::ranges::all_of(tiles, [](const auto& tile) { return tile->IsEmpty(); });
        });
    }
    bool IsAnyTileHit() const {
        return std::ranges::any_of(board->GetAllTiles(), [](const auto& tile) {
            return tile->IsTargeted() || tile->IsBeingDamaged();
        });
    }
    std::set<std::pair<int, int>> Cells() const {
        std::set<std::pair<int, int>> cells;
        for (const auto& tile : board->GetAllTiles()) cells.emplace(tile->Cell().x, tile->Cell().y);
        return cells;
    }
    static int Refreshes() { return SavedData::GetInt("RefreshCount", 0); }
    static int Attempts(int level) {
        return SavedData::GetInt("Level_" + std::to_string(level) + "_Attempts", 0);
    }

    Ref<HexGameController> game;
    Ref<HexGameUIController> ui;
    Ref<Tiles::TilesController> board;
    Ref<KapsController> tray;
    std::vector<std::string> ends;
};

/// From 13 on, every second board is made anew.
constexpr int GENERATED_LEVEL = 13;
constexpr int SPAWNER_LEVEL = 18;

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
    Enter(2);
    const int refreshes = Refreshes();
    CloseGoals();
    EXPECT_EQ(Refreshes(), refreshes + 1);
    ui->OnPauseButtonClick();
    WaitFor("PausePopup");
    Click("PausePopup", "HomeButton");
    EXPECT_EQ(Attempts(2), 1);
    EXPECT_FALSE(Collection::DollhouseRoomTypeHelper::TryGetRoomType());
    WaitForScene();

    Play(2);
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
    const auto isShown = [] {
        const auto* hand = Scenes::Find<Shared::UI::HintHand>();
        return hand && hand->State() != Shared::UI::HintState::Hidden;
    };
    RunFor(9.5);
    EXPECT_FALSE(isShown());
    RunFor(1);
    EXPECT_TRUE(isShown());
    CloseGoals();
    RunFor(0.5);
    EXPECT_FALSE(isShown());

    PlayKap();
    EXPECT_TRUE(SavedData::HasKey("TrackedEvent_Dragged 1st flip (Level 1)_"));
}

TEST_F(LevelFlow, LaterLevelsAreNoPartOfTheOnboarding) {
    Play(2);
    PlayKap();
    EXPECT_FALSE(SavedData::HasKey("TrackedEvent_Dragged 1st flip (Level 2)_"));
}

}
