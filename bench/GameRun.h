#pragma once
#include <benchmark/benchmark.h>

#include "tessary/shared/transitions/SceneTransitionManager.h"

/// A game in this process, played by benchmarks.
namespace GameRun {

constexpr double Step = 1 / 60.0;

/// That of a new player, once for all benchmarks.
void Start();
void RunFor(double seconds);
struct Way {
    /// From the player's tap until the loading screen has gone.
    double seconds = 0;
    /// Its processor time, as pictures travel. The draw calls are left out.
    double longestFrame = 0;
};
Way Enter(Tessary::Shared::Scene scene);
/// What the way took beyond the loading screen's own animation, and its longest frame.
void Report(benchmark::State& state, const Way& way);

/// Of this thread: others may need the core, too.
double ProcessorSeconds();
/// Runs a frame of so many seconds. Returns its processor time without the building of a coming scene, which
/// takes only what is left of it.
double LengthOfFrame(double seconds);
/// That of the longest of so many frames.
double LongestFrame(int frames);

}
