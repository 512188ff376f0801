// The collection of a player who knows a hundred animals and has half of them.
#include <benchmark/benchmark.h>

#include "engine/drawing/GraphicsDevice.h"
#include "engine/objects/Frame.h"
#include "engine/ui/Canvas.h"
#include "GameRun.h"
#include "quillory/base/saved_data/SavedData.h"
#include "tessary/collection/AnimalManager.h"
#include "tessary/collection/rewards/RewardManager.h"
#include "tessary/collection/UnhatchedAnimalsData.h"
#include "tessary/collection/view/CollectionViewController.h"
#include "tessary/collection/view/grid/CollectionScrollView.h"
#include "tessary/shared/progress/SavedList.h"

namespace {

using engine::Frame;
using engine::SceneObject;
using GameRun::ProcessorSeconds;
using GameRun::Step;
using Quillory::SavedData;
using Tessary::Collection::AnimalManager;
using Tessary::Collection::CollectionScrollView;
using Tessary::Collection::CollectionViewController;
using Tessary::Collection::RewardManager;
using Tessary::Collection::UnhatchedAnimalsData;

constexpr std::size_t AnimalCount = 100;

/// There are not as many yet, so that each comes several times.
void FillCollection() {
    GameRun::Start();
    AnimalManager& animals = *AnimalManager::Instance;
    const auto& known = animals.GetAllAnimalsData();
    std::vector<std::string> plan;
    // The friends from the start come last, so that no set is complete, which would open its own tab.
    while (plan.size() < AnimalCount)
        plan.push_back(known[known.size() - 1 - plan.size() % known.size()]->FullKey());
    SavedData::SetString("RewardAnimals", Tessary::Shared::JoinSaved(plan, ';'));
    RewardManager::Instance->Initialize();
    for (std::size_t i = 0; i < known.size(); i += 2) {
        if (!known[i]->IsUnlocked) animals.UnlockAnimal(known[i]->FullKey());
        UnhatchedAnimalsData::RemoveUnhatchedAnimalFromList(known[i]->FullKey());
    }
}

class OpenView {
public:
    OpenView() {
        canvas.referenceResolution = {1280, 720};
        canvas.showsWholeReference = true;
        view.Initialize();
        view.Hide();
        Frame::Run(Step);
    }
    ~OpenView() { canvas.Object().DestroyNow(); }

    CollectionScrollView& Grid() { return *view.Object().FindInChildren<CollectionScrollView>(true); }

private:
    engine::Canvas& canvas = SceneObject::Create("Canvas").Add<engine::Canvas>();

public:
    CollectionViewController& view =
        engine::Instantiate(engine::Templates::Load("collection/view"), &canvas.Object())
            .Get<CollectionViewController>();
};

/// For the first time, when everything is built.
void OpeningTheCollection(benchmark::State& state) {
    FillCollection();
    engine::GraphicsDevice::SetResting(true);
    for (auto _ : state) {
        OpenView opened;
        const double start = ProcessorSeconds();
        opened.view.Show();
        Frame::Run(Step);
        state.SetIterationTime(ProcessorSeconds() - start);
    }
    engine::GraphicsDevice::SetResting(false);
}
BENCHMARK(OpeningTheCollection)->UseManualTime()->Iterations(10)->Unit(benchmark::kMillisecond);

void ScrollingTheCollection(benchmark::State& state) {
    FillCollection();
    engine::GraphicsDevice::SetResting(true);
    OpenView opened;
    opened.view.Show();
    for (double seconds = 0; seconds < 4; seconds += Step) Frame::Run(Step);
    double place = 1;
    for (auto _ : state) {
        opened.Grid().SetNormalizedScrollPosition(static_cast<float>(place));
        place = place > 0 ? place - 0.004 : 1;
        const double start = ProcessorSeconds();
        Frame::Run(Step);
        state.SetIterationTime(ProcessorSeconds() - start);
    }
    state.counters["kaps"] = static_cast<double>(opened.Grid().ItemParent().Children().size());
    engine::GraphicsDevice::SetResting(false);
}
BENCHMARK(ScrollingTheCollection)->UseManualTime()->Iterations(500)->Unit(benchmark::kMillisecond);

}
