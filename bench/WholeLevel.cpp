// What a real level costs the player: the way into it and its busiest moment, and what an hour of play costs.
#include <benchmark/benchmark.h>

#include <fstream>

#include "engine/drawing/GraphicsDevice.h"
#include "engine/objects/Scenes.h"
#include "engine/time/Random.h"
#include "GameRun.h"
#include "tessary/collection/view/CollectionViewController.h"
#include "tessary/hexgame/board/tiles/EmptyTileBase.h"
#include "tessary/hexgame/board/TilesController.h"
#include "tessary/hexgame/combo/ComboController.h"
#include "tessary/hexgame/kaps/Kap.h"
#include "tessary/hexgame/ui/HexGameUIController.h"
#include "tessary/shared/progress/HexGameData.h"
#include "tessary/shared/ui/buttons/ButtonBase.h"

namespace {

using engine::Scenes;
using Tessary::Collection::CollectionViewController;
using Tessary::HexGame::ComboController;
using Tessary::HexGame::HexGameUIController;
using Tessary::HexGame::Tiles::TilesController;
using Tessary::Shared::HexGameData;

GameRun::Way EnterLevel(int level) {
    HexGameData::SetCurrentLevelNumber(level);
    return GameRun::Enter(Tessary::Shared::Scene::HexGame);
}

/// Beyond the time of the loading screen's own animation.
void EnteringTheFirstLevel(benchmark::State& state) {
    GameRun::Start();
    GameRun::Enter(Tessary::Shared::Scene::TitleScreen);
    for (auto _ : state) GameRun::Report(state, EnterLevel(1));
}
BENCHMARK(EnteringTheFirstLevel)->UseManualTime()->Iterations(1)->Unit(benchmark::kMillisecond);

/// As long as there are kaps and free cells, all in one frame.
void SendAnimals(HexGameUIController& ui, const TilesController& board) {
    std::vector<engine::Ref<Tessary::HexGame::Kap>> kaps = ui.GetSpawnedKaps();
    for (const auto& cell : board.GetAvailableEmptyTiles()) {
        if (kaps.empty()) return;
        const auto kap = kaps.back();
        kaps.pop_back();
        ui.OnSpawnAnimal(kap.Get(), cell.Get(),
                         board.GetAnimalTargetTiles(*cell, kap->AnimalData().ColorTypes));
    }
}

/// Several animals hit their tiles, a combo cheers and sends coins and further hits, goals fly to the
/// character beside the board, and the alien takes its turn. The calls of the graphics device are left out.
void BusiestFrameOfALevel(benchmark::State& state) {
    constexpr int LevelWithAlien = 12;
    constexpr int TilesOfACombo = 8;
    GameRun::Start();
    engine::GraphicsDevice::SetResting(true);
    for (auto _ : state) {
        engine::Random::Seed(1);
        EnterLevel(LevelWithAlien);
        GameRun::RunFor(3);
        Scenes::FindObject("CloseButton")->Get<Tessary::Shared::UI::ButtonBase>().Click();
        GameRun::RunFor(15);  // the enemies make their entrance

        auto& board = *Scenes::Find<TilesController>();
        SendAnimals(*Scenes::Find<HexGameUIController>(), board);
        Scenes::Find<ComboController>()->TrySpawnCombo({0, 0, 0}, TilesOfACombo, 0);
        board.TryShowEnemyAttackSequence({});

        state.SetIterationTime(GameRun::LongestFrame(300));
    }
    engine::GraphicsDevice::SetResting(false);
}
BENCHMARK(BusiestFrameOfALevel)->UseManualTime()->Iterations(5)->Unit(benchmark::kMillisecond);

/// As fast as the machine can, unlike `GameRun::Enter`.
void HurryInto(Tessary::Shared::Scene scene) {
    GameRun::RunFor(1);
    auto& transitions = *Tessary::Shared::SceneTransitionManager::Instance;
    transitions.LoadScene(scene, false);
    while (transitions.IsTransitioning()) GameRun::RunFor(GameRun::Step);
}

/// What this process has for itself: no files, no programs.
double OwnMegabytes() {
    std::ifstream status("/proc/self/status");
    for (std::string word; status >> word;)
        if (word == "RssAnon:" && status >> word) return std::stod(word) / 1024;
    return 0;
}

/// A minute in the house, half of it with the collection, and a minute in a level, by turns. The calls of the
/// graphics device are left out.
void AnHourOfPlay(benchmark::State& state) {
    GameRun::Start();
    engine::GraphicsDevice::SetResting(true);
    for (auto _ : state)
        for (int minute = 0; minute < 60; minute += 2) {
            if (minute == 10) state.counters["MB_after_10_minutes"] = OwnMegabytes();
            HurryInto(Tessary::Shared::Scene::Dollhouse);
            GameRun::RunFor(30);
            for (engine::SceneObject* root : Scenes::ForNewObjects()->Roots())
                if (auto* view = root->FindInChildren<CollectionViewController>(true)) view->Show();
            GameRun::RunFor(30);

            HexGameData::SetCurrentLevelNumber(1 + minute / 2);
            HurryInto(Tessary::Shared::Scene::HexGame);
            for (int move = 0; move < 4; ++move) {
                GameRun::RunFor(15);
                auto* ui = Scenes::Find<HexGameUIController>();
                auto* board = Scenes::Find<TilesController>();
                if (ui && board) SendAnimals(*ui, *board);
            }
        }
    state.counters["MB_after_an_hour"] = OwnMegabytes();
    engine::GraphicsDevice::SetResting(false);
}
BENCHMARK(AnHourOfPlay)->Iterations(1)->Unit(benchmark::kSecond);

}
