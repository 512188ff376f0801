// The busiest moment of a real level: four animals hit their tiles, a combo sends rockets and coins, goals fly
// to the character, and the alien takes its turn. The calls of the graphics device are left out.
#include <benchmark/benchmark.h>

#include <time.h>

#include <thread>

#include "app/script/Sight.h"
#include "engine/objects/Frame.h"
#include "engine/objects/SceneObject.h"
#include "engine/objects/Scenes.h"
#include "engine/time/Random.h"
#include "engine/time/Time.h"
#include "quillory/base/saved_data/SavedData.h"
#include "quillory/base/touch/TouchControls.h"
#include "tessary/frame/progress/HexGameData.h"
#include "tessary/frame/transitions/SceneTransitionManager.h"
#include "tessary/frame/ui/buttons/ButtonBase.h"
#include "tessary/hexgame/board/EmptyTileBase.h"
#include "tessary/hexgame/board/TilesController.h"
#include "tessary/hexgame/play/combo/ComboController.h"
#include "tessary/hexgame/play/kaps/Kap.h"
#include "tessary/hexgame/presentation/ui/HexGameUIController.h"
#include "engine/drawing/Renderer.h"
#include "engine/drawing/Camera.h"
#include "tessary/hexgame/presentation/animals/Animal.h"
#include "tessary/frame/ui/popups/PopupBase.h"

namespace {

using engine::Frame;
using engine::SceneObject;
using Tessary::Shared::HexGameData;
using Tessary::Shared::SceneTransitionManager;
namespace Tiles = Tessary::HexGame::Tiles;

constexpr int LevelWithAlien = 12;

/// Of this thread: others may need the core, too.
double ProcessorSeconds() {
    timespec now;
    clock_gettime(CLOCK_THREAD_CPUTIME_ID, &now);
    return static_cast<double>(now.tv_sec) + static_cast<double>(now.tv_nsec) * 1e-9;
}

double SecondsOfAFrame() {
    const double start = ProcessorSeconds();
    Frame::Run(1 / 60.0);
    return ProcessorSeconds() - start;
}

void RunFor(double seconds) {
    for (double left = seconds; left > 0; left -= 1 / 60.0) Frame::Run(1 / 60.0);
}

template <class T>
std::vector<T*> All() {
    std::vector<T*> found;
    for (SceneObject* object : app::Sight::ActiveObjects())
        if (T* component = object->Find<T>()) found.push_back(component);
    return found;
}

void StartGame() {
    engine::Time::SetStepped(true);
    Quillory::SavedData::Init(false);
    SceneObject& touches = SceneObject::Create("Touches");
    touches.SetPersistent();
    touches.Add<Quillory::TouchControls>();
    engine::Instantiate(engine::Templates::Load("frame/game-root"));
    Frame::Run(1 / 60.0);
}

/// Gives the processor time of the main thread, without what it takes to animate the loading screen.
double EnterLevel(int level) {
    HexGameData::SetCurrentLevelNumber(level);
    HexGameData::TrySetMaxLevelNumber(level);
    SceneTransitionManager::Instance->LoadScene(Tessary::Shared::Scene::HexGame, false);
    double work = 0;
    while (SceneTransitionManager::Instance->IsTransitioning()) {
        work += SecondsOfAFrame();
        std::this_thread::sleep_for(std::chrono::milliseconds(1));  // for the thread that reads the scene
    }
    return work;
}

/// Until the enemies have made their entrance.
void BeginPlay() {
    RunFor(3);
    for (auto* button : All<Tessary::Shared::UI::ButtonBase>())
        if (button->Object().name == "CloseButton") button->Click();
    RunFor(15);
}

/// Every free cell gets the animal that hits most from there, all in one frame.
void SendAnimals() {
    auto& ui = *All<Tessary::HexGame::HexGameUIController>().at(0);
    auto& board = *All<Tiles::TilesController>().at(0);
    std::vector<engine::Ref<Tessary::HexGame::Kap>> kaps = ui.GetSpawnedKaps();
    for (const auto& cell : board.GetAvailableEmptyTiles()) {
        if (kaps.empty()) break;
        const auto kap = kaps.back();
        kaps.pop_back();
        ui.OnSpawnAnimal(kap.Get(), cell.Get(),
                         board.GetAnimalTargetTiles(*cell, kap->AnimalData().ColorTypes));
    }
}

void BusiestFrameOfALevel(benchmark::State& state) {
    static const bool isStarted = (StartGame(), true);
    benchmark::DoNotOptimize(isStarted);
    for (auto _ : state) {
        engine::Random::Seed(1);
        EnterLevel(LevelWithAlien);
        BeginPlay();
        SendAnimals();
        auto& board = *All<Tiles::TilesController>().at(0);
        auto& combo = *All<Tessary::HexGame::ComboController>().at(0);
        combo.TrySpawnCombo({0, 0, 0}, 8, 0.15f);
        board.TryShowEnemyAttackSequence({});
        if (getenv("ALL")) {
            fprintf(stderr, "animals %zu tiles %zu popups %zu kaps %zu renderers %zu cameras %zu objects %zu\n", All<Tessary::HexGame::Animal>().size(), All<Tiles::TileBase>().size(), All<Tessary::Shared::UI::PopupBase>().size(), All<Tessary::HexGame::Kap>().size(), All<engine::Renderer>().size(), All<engine::Camera>().size(), app::Sight::ActiveObjects().size());
        }
        double longest = 0;
        std::string all;
        for (int frame = 0; frame < 300; ++frame) {
            const double t = SecondsOfAFrame();
            if (frame % 60 == 40) {        if (getenv("ALL")) {
            fprintf(stderr, "animals %zu tiles %zu popups %zu kaps %zu renderers %zu cameras %zu objects %zu\n", All<Tessary::HexGame::Animal>().size(), All<Tiles::TileBase>().size(), All<Tessary::Shared::UI::PopupBase>().size(), All<Tessary::HexGame::Kap>().size(), All<engine::Renderer>().size(), All<engine::Camera>().size(), app::Sight::ActiveObjects().size());
        }
}
            longest = std::max(longest, t);
            all += std::to_string(int(t * 1e5)) + " ";
        }
        if (getenv("ALL")) fprintf(stderr, "%s\n", all.c_str());
        state.SetIterationTime(longest);
    }
}
BENCHMARK(BusiestFrameOfALevel)->UseManualTime()->Iterations(1)->Repetitions(5)->Unit(benchmark::kMillisecond);

}
