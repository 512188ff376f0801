// What is shown for the first time: the intro and the title, hatched animals, a won level with its rewards,
// the collection and its tabs.
#include <benchmark/benchmark.h>

#include "app/script/ScriptedPlayer.h"
#include "app/StartUp.h"
#include "engine/drawing/Screen.h"
#include "engine/files/Json.h"
#include "engine/objects/Frame.h"
#include "engine/objects/Scenes.h"
#include "engine/settings/Settings.h"
#include "engine/time/Pace.h"
#include "engine/time/Random.h"
#include "engine/time/Time.h"
#include "GameRun.h"

namespace {

using engine::Frame;
using engine::Pace;

void OpenWindow() {
    engine::Settings::Replace("network", "off");
    engine::Random::Seed(1);
    std::string error;
    if (!engine::Window::Open({.size = {1280, 720}, .isOffscreen = true}, error))
        throw std::runtime_error(error);
}

double LengthOfNextFrame() {
    return GameRun::LengthOfFrame(Pace::NextFrame());
}

/// Until the title screen has stood for some seconds. Before, a picture stands still while the game starts;
/// this begins as soon as the owl can move. Nothing is left out: pictures travel, and the processor draws.
void LongestFrameOfTheIntro(benchmark::State& state) {
    OpenWindow();
    for (auto _ : state) {
        app::StartUp::Run();
        while (engine::Scenes::ActiveName().empty()) LengthOfNextFrame();
        double longest = 0;
        while (engine::Scenes::ActiveName() != "TitleScreen")
            longest = std::max(longest, LengthOfNextFrame());
        constexpr int FramesOfTheTitle = 200;
        for (int frame = 0; frame < FramesOfTheTitle; ++frame)
            longest = std::max(longest, LengthOfNextFrame());
        state.SetIterationTime(longest);
    }
}
BENCHMARK(LongestFrameOfTheIntro)->UseManualTime()->Iterations(1)->Unit(benchmark::kMillisecond);

/// The real game, played by a script, from the title screen on. The calls of the graphics device are left
/// out.
void LongestFrameOfTheFirstMinutes(benchmark::State& state) {
    OpenWindow();
    app::ScriptedPlayer player(app::Script(SCRIPTS "/collection.play"), true);
    Pace::Follow([&player] { return player.NextPicture(); });
    engine::Time::SetStepped(true);
    for (auto _ : state) {
        player.Begin();
        app::StartUp::Run();
        constexpr int FramesOfTheStart = 60;
        for (int frame = 0; frame < FramesOfTheStart; ++frame) Frame::Run(Pace::NextFrame());
        double longest = 0;
        while (!Frame::IsQuitting()) longest = std::max(longest, LengthOfNextFrame());
        state.SetIterationTime(longest);
    }
    if (!player.Finish()) state.SkipWithError("the script did not come to its end");
    Pace::Follow({});
}
BENCHMARK(LongestFrameOfTheFirstMinutes)->UseManualTime()->Iterations(1)->Unit(benchmark::kMillisecond);

}
