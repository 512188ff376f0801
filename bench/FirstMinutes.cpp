// What is shown for the first time: hatched animals, a won level with its rewards, the collection and its
// tabs.
#include <benchmark/benchmark.h>

#include "app/script/ScriptedPlayer.h"
#include "app/StartUp.h"
#include "engine/drawing/Screen.h"
#include "engine/files/Json.h"
#include "engine/objects/Frame.h"
#include "engine/settings/Settings.h"
#include "engine/time/Pace.h"
#include "engine/time/Random.h"
#include "engine/time/Time.h"
#include "GameRun.h"

namespace {

using engine::Frame;
using engine::Pace;

/// The real game, played by a script, from the title screen on. The calls of the graphics device are left
/// out.
void LongestFrameOfTheFirstMinutes(benchmark::State& state) {
    engine::Settings::Replace("network", "off");
    engine::Random::Seed(1);
    app::ScriptedPlayer player(app::Script(SCRIPTS "/collection.play"), true);
    Pace::Follow([&player] { return player.NextPicture(); });
    engine::Time::SetStepped(true);
    std::string error;
    if (!engine::Window::Open({.size = {1280, 720}, .isOffscreen = true}, error))
        throw std::runtime_error(error);
    for (auto _ : state) {
        player.Begin();
        app::StartUp::Run();
        constexpr int FramesOfTheStart = 60;
        for (int frame = 0; frame < FramesOfTheStart; ++frame) Frame::Run(Pace::NextFrame());
        double longest = 0;
        while (!Frame::IsQuitting()) {
            const double seconds = Pace::NextFrame();
            const double start = GameRun::ProcessorSeconds();
            Frame::Run(seconds);
            longest = std::max(longest, GameRun::ProcessorSeconds() - start);
        }
        state.SetIterationTime(longest);
    }
    if (!player.Finish()) state.SkipWithError("the script did not come to its end");
    Pace::Follow({});
}
BENCHMARK(LongestFrameOfTheFirstMinutes)->UseManualTime()->Iterations(1)->Unit(benchmark::kMillisecond);

}
