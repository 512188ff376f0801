// What pictures cost: the memory that they take on a small phone's screen, and the frames in which something
// new is drawn.
#include <benchmark/benchmark.h>

#include "engine/drawing/Camera.h"
#include "engine/drawing/GraphicsDevice.h"
#include "engine/drawing/Screen.h"
#include "engine/drawing/SpriteRenderer.h"
#include "engine/drawing/TextureUpload.h"
#include "engine/objects/Frame.h"
#include "engine/objects/Scenes.h"
#include "engine/ui/letters/GlyphAtlas.h"
#include "GameRun.h"

namespace {

using Tessary::Shared::Scene;
using Tessary::Shared::SceneTransitionManager;

/// Counted in a scene that was entered from another one, whose pictures are still there.
void TexturesOnASmallScreen(benchmark::State& state) {
    GameRun::Start();
    engine::Window::Resize({1280, 720});
    const auto megabytesIn = [](Scene scene) {
        GameRun::Enter(scene);
        GameRun::RunFor(2);
        return static_cast<double>(engine::GraphicsDevice::Textures().Memory()) / 1e6;
    };
    for (auto _ : state) {
        state.counters["level"] = megabytesIn(Scene::HexGame);
        state.counters["house"] = megabytesIn(Scene::Dollhouse);
    }
    engine::Window::Resize({320, 180});
}
BENCHMARK(TexturesOnASmallScreen)->Iterations(1)->Unit(benchmark::kMillisecond);

/// The longest frame in which something is drawn by a shader that nothing has used so far.
void FirstUseOfAShader(benchmark::State& state) {
    GameRun::Start();
    engine::SceneObject& object = engine::SceneObject::Create("Square");
    object.Add<engine::Camera>();
    object.SetPosition({1000, 0, 0});
    auto& square = object.Add<engine::SpriteRenderer>();
    square.sprite = engine::Asset<engine::Sprite>::Load("ui/gleam");
    GameRun::RunFor(1);
    for (auto _ : state) {
        double longest = 0;
        for (const char* shader : {"Cutoff", "Darkened", "Highlight", "KapFrame", "Overlay", "Sweep"}) {
            square.material = engine::Material::WithShader(shader);
            longest = std::max(longest, GameRun::LongestFrame(1));
        }
        state.SetIterationTime(longest);
    }
    object.DestroyNow();
}
BENCHMARK(FirstUseOfAShader)->UseManualTime()->Iterations(1)->Unit(benchmark::kMillisecond);

/// From its shades to the graphics device.
void ANewLetter(benchmark::State& state) {
    GameRun::Start();
    constexpr engine::ivec2 Size(40, 50);
    const std::vector<std::uint8_t> shades(static_cast<std::size_t>(Size.x * Size.y), 200);
    engine::GlyphAtlas letters;
    for (auto _ : state)
        engine::GraphicsDevice::Textures().Handle(
            const_cast<engine::Texture&>(*letters.Add(Size, shades, Size.x).texture));
    letters.Clear();
}
BENCHMARK(ANewLetter)->Iterations(400)->Unit(benchmark::kMicrosecond);

}
