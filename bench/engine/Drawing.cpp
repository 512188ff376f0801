// The share of drawing in a frame of a busy level: from moved objects to filled batches, without the graphics
// device.
#include <benchmark/benchmark.h>

#include "engine/drawing/Camera.h"
#include "engine/drawing/ParticleSystem.h"
#include "engine/drawing/RenderQueue.h"
#include "engine/drawing/SortingGroup.h"
#include "engine/drawing/SpriteRenderer.h"
#include "engine/objects/Frame.h"
#include "engine/objects/SceneObject.h"

namespace {

using namespace engine;

/// 25 tiles of 12 sprites and 60 particles before a camera.
struct BusyLevel {
    static constexpr int Tiles = 25;
    static constexpr int SpritesOfATile = 12;
    static constexpr int Particles = 60;

    SceneObject& root = SceneObject::Create("Level");
    Camera& camera = root.Add<Camera>();
    std::vector<SceneObject*> tiles;

    BusyLevel() {
        for (int i = 0; i < Tiles; ++i) {
            SceneObject& tile = SceneObject::Create("Tile", &root);
            tile.SetLocalPosition({i % 5, i / 5, 10});
            tile.Add<SortingGroup>().order = -20 * (i / 5);
            for (int part = 0; part < SpritesOfATile; ++part) {
                auto& renderer = SceneObject::Create("Part", &tile).Add<SpriteRenderer>();
                renderer.sprite = Asset<Sprite>::Load("hexgame/board/hole");
                renderer.order = part;
            }
            tiles.push_back(&tile);
        }
        auto& stars = SceneObject::Create("Stars", &root).Add<ParticleSystem>();
        stars.settings.sprite = Asset<Sprite>::Load("hexgame/particles/star");
        stars.settings.bursts = {{0, Particles, Particles}};
        stars.settings.lifetime = {1e6f, 1e6f};
        stars.settings.speed = {0, 0};
        stars.Play();
        Frame::Run(1 / 60.0);
    }
    ~BusyLevel() { root.DestroyNow(); }

    void MoveTiles(float by) {
        for (SceneObject* tile : tiles) tile->SetLocalPosition(tile->LocalPosition() + vec3(0, by, 0));
    }
};

void FillBatches(Camera& camera, DrawList& list) {
    list.Clear();
    list.camera = &camera;
    RenderQueue::Fill(camera, list);
    benchmark::DoNotOptimize(list.Vertices().data());
}

void FillBatchesOfBusyLevel(benchmark::State& state) {
    BusyLevel level;
    const bool isMoving = state.range(0) != 0;
    DrawList list;
    float by = 0.01f;
    for (auto _ : state) {
        if (isMoving) level.MoveTiles(by = -by);
        FillBatches(level.camera, list);
    }
    state.counters["batches"] = static_cast<double>(list.Batches().size());
}
BENCHMARK(FillBatchesOfBusyLevel)->ArgName("moving")->Arg(0)->Arg(1)->Unit(benchmark::kMicrosecond);

/// 5,000 sprites at rest, of which the camera sees one in fifty while it moves over them.
void FillBatchesOfALargeScene(benchmark::State& state) {
    constexpr int Side = 70;
    constexpr float Distance = 1.5f;
    SceneObject& root = SceneObject::Create("Scene");
    auto& camera = SceneObject::Create("Eye", &root).Add<Camera>();
    for (int i = 0; i < Side * Side; ++i) {
        SceneObject& object = SceneObject::Create("Part", &root);
        object.SetLocalPosition(vec3(i % Side, i / Side, 0) * Distance);
        auto& renderer = object.Add<SpriteRenderer>();
        renderer.sprite = Asset<Sprite>::Load("hexgame/board/hole");
        renderer.order = i * 7919 % 100;
    }
    DrawList list;
    float at = 20;
    for (auto _ : state) {
        at = at > 80 ? 20 : at + 0.05f;
        camera.Object().SetPosition({at, at, -10});
        FillBatches(camera, list);
    }
    state.counters["sprites"] = static_cast<double>(list.Vertices().size() / 4);
    root.DestroyNow();
}
BENCHMARK(FillBatchesOfALargeScene)->Unit(benchmark::kMicrosecond);

/// All of 5,000 sprites move, each by itself or with the object that holds them, and all are seen.
void FillBatchesOfMovedSprites(benchmark::State& state) {
    constexpr int Columns = 100, Rows = 50;
    const bool isTogether = state.range(0) != 0;
    SceneObject& root = SceneObject::Create("Scene");
    auto& camera = SceneObject::Create("Eye", &root).Add<Camera>();
    camera.size = 100;
    SceneObject& holder = SceneObject::Create("Holder", &root);
    holder.SetLocalPosition({0, 0, 10});
    for (int i = 0; i < Columns * Rows; ++i) {
        SceneObject& object = SceneObject::Create("Part", &holder);
        object.SetLocalPosition({i % Columns - Columns / 2, i / Columns - Rows / 2, 0});
        object.Add<SpriteRenderer>().sprite = Asset<Sprite>::Load("hexgame/board/hole");
    }
    DrawList list;
    vec3 by{0.01f, 0.02f, 0};
    for (auto _ : state) {
        by = -by;
        if (isTogether) {
            holder.SetLocalPosition(holder.LocalPosition() + by);
        } else {
            for (SceneObject* object : holder.Children())
                object->SetLocalPosition(object->LocalPosition() + by);
        }
        FillBatches(camera, list);
    }
    state.counters["sprites"] = static_cast<double>(list.Vertices().size() / 4);
    root.DestroyNow();
}
BENCHMARK(FillBatchesOfMovedSprites)->ArgName("together")->Arg(0)->Arg(1)->Unit(benchmark::kMicrosecond);

}
