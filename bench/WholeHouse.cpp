// What the dollhouse costs the player: the way into it, and a frame in which all of it is alive.
#include <benchmark/benchmark.h>

#include "engine/drawing/GraphicsDevice.h"
#include "engine/drawing/Screen.h"
#include "engine/objects/authored/SceneFile.h"
#include "engine/objects/Scenes.h"
#include "engine/time/Random.h"
#include "GameRun.h"
#include "quillory/base/saved_data/SavedData.h"
#include "tessary/collection/AnimalManager.h"
#include "tessary/collection/UnhatchedAnimalsData.h"
#include "tessary/debugging/TessaryDebugTab.h"
#include "tessary/dollhouse/animals/DollhouseAnimal.h"
#include "tessary/dollhouse/DollhouseController.h"
#include "tessary/dollhouse/items/DollhouseItemBase.h"
#include "tessary/dollhouse/rules/RoomModel.h"

namespace {

using Tessary::Collection::AnimalManager;
using Tessary::Collection::UnhatchedAnimalsData;
using Tessary::Debugging::TessaryDebugTab;
using Tessary::Shared::Scene;
using namespace Tessary::Dollhouse;

/// The player has all animals and all rooms.
void CollectEverything() {
    GameRun::Start();
    Quillory::SavedData::SetInt(TessaryDebugTab::ALL_ROOMS_UNLOCKED_SAVE_DATA_KEY, 1);
    TessaryDebugTab::OnAllRoomsUnlocked(true);
    AnimalManager& manager = *AnimalManager::Instance;
    for (const auto& animal : manager.GetAllAnimalsData()) {
        const std::string key = animal->FullKey();
        if (!manager.IsAnimalUnlocked(key)) manager.UnlockAnimal(key);
        UnhatchedAnimalsData::RemoveUnhatchedAnimalFromList(key);
    }
}

/// Beyond the time of the loading screen's own animation.
void EnteringTheFullHouse(benchmark::State& state) {
    CollectEverything();
    GameRun::Enter(Scene::TitleScreen);
    for (auto _ : state) GameRun::Report(state, GameRun::Enter(Scene::Dollhouse));
}
BENCHMARK(EnteringTheFullHouse)->UseManualTime()->Iterations(1)->Unit(benchmark::kMillisecond);

/// The loading screen moves meanwhile: the last step of a frame may take the half that is left of it. Nothing
/// of the scene is there yet.
void LongestStepOfBuilding(benchmark::State& state, const char* scene) {
    GameRun::Start();
    for (auto _ : state) {
        engine::SceneFile file(scene);
        double longest = 0;
        for (bool isComplete = false; !isComplete;) {
            const double start = GameRun::ProcessorSeconds();
            isComplete = file.BuildSome(0);
            longest = std::max(longest, GameRun::ProcessorSeconds() - start);
        }
        for (engine::SceneObject* root : file.TakeRoots()) root->DestroyNow();
        state.SetIterationTime(longest);
    }
}
BENCHMARK_CAPTURE(LongestStepOfBuilding, house, "scenes/Dollhouse")
    ->UseManualTime()
    ->Iterations(1)
    ->Unit(benchmark::kMillisecond);
BENCHMARK_CAPTURE(LongestStepOfBuilding, level, "scenes/HexGame")
    ->UseManualTime()
    ->Iterations(1)
    ->Unit(benchmark::kMillisecond);

/// All letters come in another size. The calls of the graphics device are left out.
void LongestFrameOfATurnedScreen(benchmark::State& state) {
    GameRun::Start();
    GameRun::Enter(Scene::TitleScreen);
    engine::GraphicsDevice::SetResting(true);
    GameRun::RunFor(3);
    bool isUpright = false;
    for (auto _ : state) {
        isUpright = !isUpright;
        engine::Window::Resize(isUpright ? engine::ivec2(1080, 2340) : engine::ivec2(2340, 1080));
        state.SetIterationTime(GameRun::LongestFrame(10));
    }
    engine::GraphicsDevice::SetResting(false);
}
BENCHMARK(LongestFrameOfATurnedScreen)->UseManualTime()->Iterations(10)->Unit(benchmark::kMillisecond);

void Use(DollhouseAnimal& animal, DollhouseItemBase& item, const HouseModel& house) {
    animal.PickUp();
    if (auto* room = item.Object().FindInAncestors<RoomModel>()) {
        animal.TargetRoom = room;
        animal.TargetFloor = house.FloorOf(*room);
    }
    animal.Object().SetPosition(item.GetAnimalJumpPosition(&animal));
    animal.TakeItem(item);
    animal.SetState(AnimalState::InteractWithItem);
}

/// Each item has a guest, as far as there are animals; the others live on as they like. The calls of the
/// graphics device are left out.
void BusiestFrameOfTheHouse(benchmark::State& state) {
    CollectEverything();
    engine::GraphicsDevice::SetResting(true);
    for (auto _ : state) {
        engine::Random::Seed(1);
        GameRun::Enter(Scene::Dollhouse);
        GameRun::RunFor(3);

        const auto& house = *engine::Scenes::Find<DollhouseController>();
        auto idle = house.Object().FindAllInChildren<DollhouseAnimal>(true);
        for (auto* item : house.UsableItems()) {
            if (idle.empty()) break;
            if (item->IsDoor() || !item->CanReserve(idle.back())) continue;
            Use(*idle.back(), static_cast<DollhouseItemBase&>(*item), house);
            idle.pop_back();
        }
        state.SetIterationTime(GameRun::LongestFrame(600));
    }
    engine::GraphicsDevice::SetResting(false);
}
BENCHMARK(BusiestFrameOfTheHouse)->UseManualTime()->Iterations(5)->Unit(benchmark::kMillisecond);

}
