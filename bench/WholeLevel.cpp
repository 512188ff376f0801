// What a real level costs the player: the way into it and its busiest moment.
#include <benchmark/benchmark.h>

#include "engine/drawing/GraphicsDevice.h"
#include "engine/objects/Scenes.h"
#include "engine/time/Random.h"
#include "GameRun.h"
#include "tessary/hexgame/board/tiles/EmptyTileBase.h"
#include "tessary/hexgame/board/TilesController.h"
#include "tessary/hexgame/combo/ComboController.h"
#include "tessary/hexgame/kaps/Kap.h"
#include "tessary/hexgame/ui/HexGameUIController.h"
#include "tessary/shared/progress/HexGameData.h"
#include "tessary/shared/ui/buttons/ButtonBase.h"

namespace {

using engine::Scenes;
using Tessary::HexGame::ComboController;
using Tessary::HexGame::HexGameUIController;
using Tessary::HexGame::Tiles::TilesController;
using Tessary::Shared::HexGameData;

double EnterLevel(int level) {
    HexGameData::SetCurrentLevelNumber(level);
    return GameRun::Enter(Tessary::Shared::Scene::HexGame);
}

/// Beyond the time of the loading screen's own animation.
void EnteringTheFirstLevel(benchmark::State& state) {
    GameRun::Start();
    for (auto _ : state) state.SetIterationTime(EnterLevel(1) - GameRun::LoadingScreen);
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

}
