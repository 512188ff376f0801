#pragma once
#include "tessary/shared/transitions/SceneTransitionManager.h"

/// A game in this process, played by benchmarks.
namespace GameRun {

constexpr double Step = 1 / 60.0;
/// What the loading screen takes for its own animation.
constexpr double LoadingScreen = 1.75;

/// That of a new player, once for all benchmarks.
void Start();
void RunFor(double seconds);
/// Returns the seconds from the player's tap until the loading screen has gone.
double Enter(Tessary::Shared::Scene scene);

/// Of this thread: others may need the core, too.
double ProcessorSeconds();
/// The processor time of the longest of so many frames.
double LongestFrame(int frames);

}
