// What 14 animals cost in a frame, from the passing of time to filled batches, and what it takes to load a
// species.
#include <benchmark/benchmark.h>

#include "engine/animation/RigReader.h"
#include "engine/animation/SkeletonRenderer.h"
#include "engine/objects/SceneObject.h"
#include "engine/time/Random.h"

using namespace engine;

namespace {

/// A busy level or a full dollhouse: 14 animals, each moving, facing and feeling something.
struct Herd {
    static constexpr int Count = 14;

    Herd() {
        const char* species[] = {"pompkins", "tinklets", "berrinos", "hopsels"};
        const char* movements[] = {"Idle_01", "WalkLeft", "Happy_01", "Dance_02", "Power_03", "FoodEat"};
        for (int i = 0; i < Count; ++i) {
            SceneObject& object = SceneObject::Create("Animal");
            auto& animal = object.Add<SkeletonRenderer>();
            animal.rig = Asset<SkeletonData>::Load(std::string("animals/") + species[i % 4]);
            animal.SetSkin("blue-pink");
            animal.Animations().Play(movements[i % 6], 0, true)->SetTrackTime(Random::Float(0, 1));
            animal.Animations().Play(i % 2 ? "Left" : "Right", 1, true);
            animal.Animations().Play("Emotion_Happy", 2, true);
            animals.push_back(&animal);
        }
    }
    ~Herd() {
        for (SkeletonRenderer* animal : animals) animal->Object().DestroyNow();
    }

    std::vector<SkeletonRenderer*> animals;
};

void FourteenAnimalsPosedAndDrawn(benchmark::State& state) {
    Herd herd;
    DrawList list;
    for (auto _ : state) {
        list.Clear();
        for (SkeletonRenderer* animal : herd.animals) {
            animal->Update(1 / 60.0f);
            animal->Draw(list, {});
        }
        benchmark::DoNotOptimize(list.Vertices().data());
    }
    state.counters["bones"] = static_cast<double>(herd.animals[0]->rig->bones.size());
    state.counters["pictures"] = static_cast<double>(list.Vertices().size() / 4);
    state.counters["batches"] = static_cast<double>(list.Batches().size());
}
BENCHMARK(FourteenAnimalsPosedAndDrawn)->Unit(benchmark::kMicrosecond);

/// The same while every track turns from one animation into the next.
void FourteenAnimalsMixing(benchmark::State& state) {
    Herd herd;
    for (auto _ : state) {
        state.PauseTiming();
        for (SkeletonRenderer* animal : herd.animals) {
            animal->Animations().Play("Idle_02", 0, true);
            animal->Animations().Play("Left", 1, true);
        }
        state.ResumeTiming();
        for (SkeletonRenderer* animal : herd.animals) animal->Update(1 / 60.0f);
    }
}
BENCHMARK(FourteenAnimalsMixing)->Unit(benchmark::kMicrosecond);

void ReadingARig(benchmark::State& state) {
    AuthoringErrors errors;
    for (auto _ : state) benchmark::DoNotOptimize(RigReader(errors).Read("animals/hopsels"));
}
BENCHMARK(ReadingARig)->Unit(benchmark::kMillisecond);

}
