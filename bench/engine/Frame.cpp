// What the engine promises to whoever fills a level: a whole busy frame, copies of templates, running tweens.
// The calls of the graphics device are left out.
#include <benchmark/benchmark.h>

#include "engine/animation/SkeletonRenderer.h"
#include "engine/drawing/Camera.h"
#include "engine/drawing/ParticleSystem.h"
#include "engine/drawing/SortingGroup.h"
#include "engine/drawing/SpriteRenderer.h"
#include "engine/objects/Builder.h"
#include "engine/objects/Frame.h"
#include "engine/objects/routines/Tween.h"
#include "engine/objects/SceneObject.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Image.h"

namespace {

using namespace engine;

/// A tile of twelve sprites that never wakes.
SceneObject& TileTemplate() {
    SceneObject& tile = Builder::New("Tile");
    tile.Add<SortingGroup>();
    for (int i = 0; i < 12; ++i) {
        SceneObject& part = Builder::New("Part");
        Builder::Adopt(tile, part);
        auto& renderer = part.Add<SpriteRenderer>();
        renderer.sprite = Asset<Sprite>::Load("hexgame/board/hole");
        renderer.order = i;
    }
    return tile;
}

void AddTiles(SceneObject& level, const SceneObject& tile, int count) {
    for (int i = 0; i < count; ++i) {
        SceneObject& copy = Instantiate(tile, &level, {.position = {i % 5, i / 5, 10}});
        copy.Get<SortingGroup>().order = -20 * (i / 5);
        Tween::MoveLocal(copy, copy.LocalPosition() + vec3(0, 0.1f, 0), 1,
                         {.repeat = Endless, .backAndForth = true});
    }
}

void AddAnimals(SceneObject& level, int count) {
    constexpr const char* Species[] = {"animals/pompkins", "animals/tinklets", "animals/berrinos",
                                       "animals/hopsels"};
    for (int i = 0; i < count; ++i) {
        SceneObject& object = SceneObject::Create("Animal", &level);
        object.SetLocalPosition({i % 7, i / 7, 9});
        auto& animal = object.Add<SkeletonRenderer>();
        animal.rig = Asset<SkeletonData>::Load(Species[i % 4]);
        animal.Animations().Play("Dance_02", 0, true);
        animal.Animations().Play("Left", 1, true);
        animal.Animations().Play("Emotion_Happy", 2, true);
    }
}

void AddParticles(SceneObject& level, int count) {
    auto& stars = SceneObject::Create("Stars", &level).Add<ParticleSystem>();
    stars.settings.sprite = Asset<Sprite>::Load("hexgame/particles/star");
    stars.settings.bursts = {{0, count, count}};
    stars.settings.lifetime = {1e6f, 1e6f};
    stars.Play();
}

void AddInterface(SceneObject& level, int count) {
    SceneObject& canvas = SceneObject::Create("Canvas", &level);
    canvas.Add<Canvas>();
    for (int i = 0; i < count; ++i) {
        SceneObject& element = SceneObject::Create("Element", &canvas);
        element.SetPlacement({.anchoredPosition = {i * 20, 0}});
        element.Add<Image>().SetSprite(Asset<Sprite>::Load("ui/button-round"));
    }
}

void FrameOfABusyLevel(benchmark::State& state) {
    SceneObject& level = SceneObject::Create("Level");
    level.Add<Camera>();
    AddTiles(level, TileTemplate(), 25);
    AddAnimals(level, 14);
    AddParticles(level, 60);
    AddInterface(level, 40);
    for (auto _ : state) Frame::Run(1 / 60.0);
    level.DestroyNow();
}
BENCHMARK(FrameOfABusyLevel)->Unit(benchmark::kMillisecond);

void CopyOfATile(benchmark::State& state) {
    SceneObject& tile = TileTemplate();
    SceneObject& board = SceneObject::Create("Board");
    std::vector<SceneObject*> copies;
    for (auto _ : state) {
        copies.push_back(&Instantiate(tile, &board));
        if (copies.size() < 100) continue;
        state.PauseTiming();
        for (SceneObject* copy : copies) copy->DestroyNow();
        copies.clear();
        Frame::Run(0);
        state.ResumeTiming();
    }
    board.DestroyNow();
}
BENCHMARK(CopyOfATile)->Unit(benchmark::kMicrosecond);

void FrameOfTenThousandTweens(benchmark::State& state) {
    SceneObject& holder = SceneObject::Create("Holder");
    for (int i = 0; i < 10'000; ++i)
        Tween::MoveLocal(SceneObject::Create("Mover", &holder), {1, 1, 1}, 1,
                         {.repeat = Endless, .backAndForth = true});
    for (auto _ : state) Frame::Run(1 / 60.0);
    holder.DestroyNow();
}
BENCHMARK(FrameOfTenThousandTweens)->Unit(benchmark::kMillisecond);

}
