#include "tessary/hexgame/ui/HexGameUIController.h"

#include "engine/drawing/Camera.h"
#include "engine/drawing/Screen.h"
#include "engine/ui/Label.h"
#include "quillory/ads/AdStage.h"
#include "quillory/base/saved_data/SavedData.h"
#include "quillory/base/touch/TouchControls.h"
#include "tessary/collection/AnimalManager.h"
#include "tessary/collection/rewards/RewardManager.h"
#include "tessary/hexgame/board/TileData.h"
#include "tessary/hexgame/board/TilesController.h"
#include "tessary/hexgame/boosters/BoosterButton.h"
#include "tessary/hexgame/level/HexGameController.h"
#include "tessary/hexgame/popups/CollectPopup.h"
#include "tessary/hexgame/popups/LevelCompletedPopup.h"
#include "tessary/hexgame/ui/RefreshCountPanel.h"
#include "tessary/shared/coins/CoinsController.h"
#include "tessary/shared/popups/PopupsController.h"
#include "tessary/shared/progress/HexGameData.h"
#include "tessary/shared/progress/RefreshCount.h"
#include "tessary/shared/ui/buttons/ButtonBase.h"

using Quillory::SavedData;
using Tessary::Collection::RewardManager;
using Tessary::Shared::UI::ButtonBase;
using testing::ElementsAre;
using testing::IsEmpty;

namespace Tessary::HexGame {

/// The screen of a level without its board, in the running game.
class LevelUI : public Quillory::AdStage {
protected:
    LevelUI() {
        engine::Window::Resize({1280, 720});
        SavedData::Init(false);
        engine::Instantiate(engine::Templates::Load("frame/game-root"));
        Coins().Initialize();
        ui = engine::Instantiate(engine::Templates::Load("hexgame/ui/level-canvas"))
                 .Get<HexGameUIController>();
        ui->OnGoHome.Add(engine::Forever, [this](GoHomeLocation location, bool) {
            events.emplace_back(engine::NameOf(location));
        });
        Refreshes().Init(HexGameUIController::DEFAULT_REFRESH_COUNT);
        RunFrames(1);
    }

    static Shared::CoinsController& Coins() { return *Shared::CoinsController::Instance; }
    SceneObject& Find(const std::string& path) const { return *ui->Object().Child("Canvas/" + path); }
    RefreshCountPanel& Refreshes() const { return Find("SafeArea/RefreshCounter").Get<RefreshCountPanel>(); }
    bool IsShown(const std::string& popup) const { return Find("Popups/" + popup).IsActive(); }
    /// As a finger would, once the popup has come.
    void Click(const std::string& button) const {
        RunFor(0.6);
        Find("Popups/" + button).Get<ButtonBase>().Click();
        RunFrames(1);
    }
    Action Note(const char* what) {
        return {engine::Forever, [this, what] { events.emplace_back(what); }};
    }

    Ref<HexGameUIController> ui;
    std::vector<std::string> events;
};

// --- refreshes ---------------------------------------------------------------------------------------------

TEST_F(LevelUI, ANewPlayerHoldsFiveRefreshesAndKeepsWhatTheStarsGaveBefore) {
    EXPECT_EQ(SavedData::GetInt("RefreshCount", 0), 5);
    SavedData::DeleteKey("RefreshCount");
    Shared::RefreshCount::Add(1);
    Refreshes().Init(HexGameUIController::DEFAULT_REFRESH_COUNT);
    EXPECT_EQ(Refreshes().RefreshCount(), 1);
}

TEST_F(LevelUI, ARefreshIsTakenOnlyWhenThereIsOne) {
    ui->ShowRefreshCountPopup(Note("refill"), Note("none"));
    RunFor(2);
    EXPECT_THAT(std::exchange(events, {}), ElementsAre("refill"));
    EXPECT_EQ(SavedData::GetInt("RefreshCount", 0), 4);
    EXPECT_EQ(ui->GetUsedRefreshCount(), 1);

    Refreshes().SetRefreshCount(0);
    ui->ShowRefreshCountPopup(Note("refill"), Note("none"));
    RunFor(2);
    EXPECT_THAT(events, ElementsAre("none"));
    EXPECT_EQ(Refreshes().RefreshCount(), 0);
}

TEST_F(LevelUI, GrantsAreSavedAtOnceAndShownOneAfterTheOther) {
    ui->AddRefreshCount(0, Note("nothing"));
    EXPECT_THAT(std::exchange(events, {}), ElementsAre("nothing"));
    EXPECT_FALSE(IsShown("RefreshCountPopup"));

    ui->AddRefreshCount(2, Note("seen"));
    ui->AddBoosters({{BoosterType::Hamster, 1}}, 2);
    const auto expectGrants = [] {
        EXPECT_EQ(SavedData::GetInt("RefreshCount", 0), 7);
        int boosters = 0;
        for (const BoosterType kind : {BoosterType::MagicWand, BoosterType::Hamster, BoosterType::Fish})
            boosters += AllBoostersData::GetBoosterCount(kind);
        EXPECT_EQ(boosters, 3);
        EXPECT_GE(AllBoostersData::GetBoosterCount(BoosterType::Hamster), 1);
    };
    expectGrants();
    EXPECT_EQ(Refreshes().RefreshCount(), 5) << "the child watches them come";
    RunFor(1.2);
    EXPECT_FALSE(IsShown("BoosterCountPopup"));
    RunFor(0.2);
    EXPECT_THAT(events, ElementsAre("seen"));
    EXPECT_TRUE(IsShown("BoosterCountPopup"));
    RunFor(4);
    EXPECT_FALSE(IsShown("BoosterCountPopup"));
    EXPECT_EQ(Refreshes().RefreshCount(), 7);
    expectGrants();
}

// --- the offer to go on ------------------------------------------------------------------------------------

TEST_F(LevelUI, TwentyCoinsGoOnWithTheLevelAndNineteenDoNot) {
    Coins().AddCoins(19, true);
    ui->ShowContinuePopup(3, Note("continue"), Note("lose"));
    Click("ContinuePopup/Buttons/BuyButton");
    EXPECT_THAT(events, IsEmpty());
    EXPECT_TRUE(IsShown("ContinuePopup"));
    Coins().AddCoins(1, true);
    Click("ContinuePopup/Buttons/BuyButton");
    RunFor(0.2);
    EXPECT_THAT(events, ElementsAre("continue"));
    EXPECT_EQ(Coins().CurrentCount(), 0);
    EXPECT_FALSE(IsShown("ContinuePopup"));
}

TEST_F(LevelUI, TheLevelIsLostOnceWhetherTheOfferOrTheAdIsClosed) {
    auto& network = AddNetwork(7);
    AddAd(reward, 7, "video");
    Start();
    ui->ShowContinuePopup(3, Note("continue"), Note("lose"));
    Click("ContinuePopup/CloseButton");
    EXPECT_THAT(std::exchange(events, {}), ElementsAre("lose"));

    for (const bool isWatched : {false, true}) {
        ui->ShowContinuePopup(3, Note("continue"), Note("lose"));
        Click("ContinuePopup/Buttons/AdButton");
        EXPECT_THAT(events, IsEmpty()) << "the popup goes, the level waits for the ad";
        network.AdCompleted(isWatched);
        Tick(1);
        EXPECT_THAT(std::exchange(events, {}), ElementsAre(isWatched ? "continue" : "lose"));
        Tick(40);
    }
}

// --- places ------------------------------------------------------------------------------------------------

TEST_F(LevelUI, APlaceOnTheCanvasAndItsPlaceOverTheBoardAreOnePixel) {
    SceneObject& board = engine::Instantiate(engine::Templates::Load("hexgame/board"));
    auto& sceneCamera = SceneObject::Create("BoardCamera").Add<engine::Camera>();
    sceneCamera.isOrthographic = false;
    sceneCamera.Object().SetPosition({0.4f, 0, -16});
    ui->SetReferences(*board.FindInChildren<Tiles::TilesController>(), sceneCamera);

    const vec3 onCanvas = Find("SafeArea/PauseButton").Position();
    const vec3 overBoard = ui->ConvertPositionUIToGameplay(onCanvas, 2);
    const auto pixel = [](const engine::Camera& camera, vec3 point) {
        return vec2(camera.WorldToScreen(point));
    };
    EXPECT_LT(glm::distance(pixel(sceneCamera, overBoard), pixel(ui->UICamera(), onCanvas)), 0.1f);
    const vec3 back = ui->ConvertPositionGameplayToUI(overBoard, overBoard.z);
    EXPECT_LT(glm::distance(vec2(back), vec2(onCanvas)), 0.001f);
}

// --- pause -------------------------------------------------------------------------------------------------

TEST_F(LevelUI, PausesDoNotCountAsPlay) {
    ui->StartCountingLevelTime();
    RunFor(2);
    ui->OnPauseButtonClick();
    RunFor(10);
    Find("Popups/PausePopup/PlayOnButton").Get<ButtonBase>().Click();
    RunFor(3);
    EXPECT_NEAR(ui->GetTotalLevelPlaytime(), 5, 0.05);

    // Won while the popup was open: it vanished without an answer.
    ui->OnPauseButtonClick();
    RunFor(1);
    ui->HideActivePopup();
    ui->StartCountingLevelTime();
    RunFor(1);
    ui->OnPauseButtonClick();
    Click("PausePopup/HomeButton");
    EXPECT_THAT(events, ElementsAre("GamePausedPopup"));
    EXPECT_GT(ui->GetTotalLevelPlaytime(), 0);
}

// --- boosters for coins ------------------------------------------------------------------------------------

TEST_F(LevelUI, ABoosterBoughtBeforeALevelLeadsBackToTheGoals) {
    Shared::HexGameData::SetCurrentLevelNumber(100);
    ui->SetCollectPopupReferences({}, Asset<Tiles::TileData>::Load("hexgame/tiles/color-room"));
    ui->ShowCollectPopup().Init(Tiles::ColorCount(), Note("closed"), true);
    const std::string wand = "GoalsPopup/Boosters/Booster";
    Click(wand);
    EXPECT_FALSE(IsShown("GoalsPopup"));
    Click("BoosterPopup/CloseButton");
    EXPECT_TRUE(IsShown("GoalsPopup"));

    Coins().AddCoins(10, true);
    Click(wand);
    Click("BoosterPopup/Buttons/BuyButton");
    EXPECT_TRUE(IsShown("GoalsPopup"));
    EXPECT_FALSE(IsShown("BoosterPopup"));
    EXPECT_EQ(Coins().CurrentCount(), 0);
    EXPECT_EQ(AllBoostersData::GetBoosterCount(BoosterType::MagicWand), 1);
    EXPECT_EQ(ui->GetBoosterButton(BoosterType::MagicWand)->Count(), 1);
    EXPECT_TRUE(IsShown(wand + "/Count"));
    EXPECT_THAT(events, IsEmpty()) << "the level waits until the child has seen its goals";
}

// --- what a win pays ---------------------------------------------------------------------------------------

TEST_F(LevelUI, AWinPaysCoinsAndPiecesAtOnceAndShowsThePieces) {
    bool wasCovered = false;
    ui->OnUIShown.Add(engine::Forever, [&] { wasCovered = true; });
    ASSERT_TRUE(ui->CanShowLevelRewards());
    ui->ClaimRewards(1);
    EXPECT_EQ(Coins().CurrentCount(), 3);
    EXPECT_EQ(SavedData::GetInt("CurrentChestReward", 0), 1);
    Shared::UI::ButtonBase* collect = ui->ShowLevelRewards(1, false, false, Note("shown"));
    EXPECT_TRUE(wasCovered);
    RunFor(1);
    EXPECT_THAT(events, IsEmpty());
    collect->Click();
    RunFor(6);
    EXPECT_THAT(events, ElementsAre("shown"));

    ui->ShowLevelCompletedPopup(true, true, Note("next"), false);
    EXPECT_TRUE(IsShown("CompletedPopup/Rewards"));
    EXPECT_GT(Find("Popups/CompletedPopup").Get<LevelCompletedPopup>().GetAnimationTime(), 0.19f);
}

TEST_F(LevelUI, ALevelWithoutAChestDoesNotShowThePiecesOfTheOneBefore) {
    root.Add<Quillory::TouchControls>();
    SceneObject& board = engine::Instantiate(engine::Templates::Load("hexgame/board"));
    ui->SetReferences(*board.FindInChildren<Tiles::TilesController>(), ui->UICamera());
    ui->CreateTouchCountroller();
    SceneObject& asleep = SceneObject::Create("Level");
    asleep.SetActive(false);

    for (const bool hasChest : {true, false}) {
        ui->Init({}, [] { return false; }, Collection::AnimalManager::Instance->GetAllUnlockedAnimals(), 1);
        if (hasChest) {
            ui->ClaimRewards(1);
            ui->ShowLevelRewards(1, false, false, {});
        }
        ui->ShowLevelCompletedPopup(true, true, {}, false);
        EXPECT_EQ(IsShown("CompletedPopup/Rewards"), hasChest);
        EXPECT_EQ(IsShown("CompletedPopup/Balloons"), !hasChest);
    }
}

}
