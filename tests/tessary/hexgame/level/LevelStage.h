#pragma once
#include <gmock/gmock.h>

#include <set>
#include <thread>

#include "engine/drawing/Camera.h"
#include "engine/drawing/Screen.h"
#include "engine/input/Touch.h"
#include "engine/log/Log.h"
#include "engine/Stage.h"
#include "quillory/base/saved_data/SavedData.h"
#include "quillory/base/touch/TouchControls.h"
#include "tessary/collection/AnimalManager.h"
#include "tessary/hexgame/board/tiles/EmptyTileBase.h"
#include "tessary/hexgame/board/tiles/OccupiedColorTile.h"
#include "tessary/hexgame/board/TilesController.h"
#include "tessary/hexgame/boosters/BoostersController.h"
#include "tessary/hexgame/kaps/Kap.h"
#include "tessary/hexgame/kaps/KapsController.h"
#include "tessary/hexgame/level/HexGameController.h"
#include "tessary/hexgame/rules/grid/HexCellsLogic.h"
#include "tessary/shared/progress/HexGameData.h"
#include "tessary/shared/transitions/SceneTransitionManager.h"
#include "tessary/shared/ui/buttons/ButtonBase.h"
#include "tessary/shared/ui/hints/HintHand.h"

namespace Tessary::HexGame {

using engine::Scenes;
using engine::Touches;
using Quillory::SavedData;
using Tessary::Shared::HexGameData;
using Tessary::Shared::SceneTransitionManager;
using Tessary::Shared::UI::ButtonBase;

/// The real scene of a level, and a finger.
class LevelStage : public engine::Stage {
protected:
    LevelStage() {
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
            OpenRewardChest();
            RunFrames(1);
        }
        FAIL() << "nothing happens any more";
    }

    /// As soon as there is one. Whoever has won sees nothing else before.
    void OpenRewardChest() const {
        if (!ui) return;
        const SceneObject& rewards = *ui->Object().Child("Canvas/CollectionView/SafeArea/Grid/Rewards");
        for (const char* name : {"Beside/CollectButton", "CloseButton"}) {
            const SceneObject& button = *rewards.Child(name);
            if (button.IsActiveInHierarchy()) button.Get<ButtonBase>().Click();
        }
    }

    /// Whatever it is, until the child may leave.
    void WaitForEnd() {
        RunUntil([this] { return Popup("CompletedPopup").IsActive() || Popup("FailedPopup").IsActive(); });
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
    void Drag(vec2 from, vec2 to) {
        constexpr int Frames = 12;
        Touches::Press(Touches::Mouse, from);
        RunFrames(4);
        for (int i = 1; i <= Frames; ++i) {
            Touches::Move(Touches::Mouse, engine::Mix(from, to, i / static_cast<float>(Frames)));
            RunFrames(1);
        }
        Touches::Release(Touches::Mouse);
        RunFrames(2);
    }
    /// Does what a lesson shows.
    void FollowHand() { Drag(vec2(Hand().StartPos()), vec2(Hand().EndPos())); }
    static Shared::UI::HintHand& Hand() { return *Scenes::Find<Shared::UI::HintHand>(); }
    static bool IsHandShown() { return Hand().State() == Shared::UI::HintState::Action; }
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
    /// Covers the whole board with one colour, apart from one free cell in a sea of another.
    void ShutOut(TileColorType color, TileColorType around) {
        const auto tiles = board->GetAllTiles();
        const auto free = board->GetAvailableEmptyTiles().front();
        for (const auto& tile : tiles) {
            if (tile == free) continue;
            const bool isNear = Tiles::HexCellsLogic::IsNearbyCell(free->Cell(), tile->Cell());
            board->CreateColorTile(isNear ? around : color, tile->Cell());
            board->DestroyTile(*tile, 0, 0);
        }
    }
    /// Everybody looks again at what can be done.
    void MakeEmptyMove() {
        ui->BoostersController().OnSpawnBooster(nullptr, nullptr, board->GetAllTiles().front().Get(), {});
    }
    void SetBoosters(int count) {
        for (const auto type : {BoosterType::MagicWand, BoosterType::Hamster, BoosterType::Fish})
            ui->GetBoosterButton(type)->SetCount(count, false);
    }
    Collection::AnimalDataList AnimalsOf(TileColorType color) const {
        Collection::AnimalDataList animals = Collection::AnimalManager::Instance->GetAllAnimalsData();
        std::erase_if(animals, [&](const auto& animal) { return animal->ColorTypes != TileColors{color}; });
        return animals;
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

}
