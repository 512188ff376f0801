#include "engine/objects/Frame.h"

#include <array>
#include <vector>

#include "engine/log/Log.h"
#include "engine/objects/Lifecycle.h"
#include "engine/objects/routines/Routines.h"
#include "engine/objects/Scenes.h"
#include "engine/time/BackgroundWork.h"
#include "engine/time/Steps.h"
#include "engine/time/Time.h"

namespace engine {

namespace {

std::vector<std::function<void()>> modalScreens;
bool isQuitting = false;

// The game stands still for either of them, and hears of the first beginning and of the last end.
bool isCovered = false;
bool isInBackground = false;

void PauseFor(bool& reason, bool begins) {
    const bool wasPaused = isCovered || isInBackground;
    reason = begins;
    const bool isPaused = isCovered || isInBackground;
    if (isPaused != wasPaused) Lifecycle::Pause(isPaused);
}

/// One after the other. What a screen asks for follows in the next frame, which the game has in between.
void RunModalScreens() {
    for (const auto& screen : std::exchange(modalScreens, {})) {
        PauseFor(isCovered, true);
        Guarded("a native screen", screen);
        PauseFor(isCovered, false);
    }
}

}

void Frame::Run(double realSeconds) {
    Time::Advance(realSeconds);
    for (const auto& step : AllSteps())
        for (const auto run : step) Guarded("the frame", run);
    RunModalScreens();
}

void Frame::ShowModal(std::function<void()> screen) {
    modalScreens.push_back(std::move(screen));
}

void Frame::Pause(bool paused) {
    PauseFor(isInBackground, paused);
}

bool Frame::IsInBackground() {
    return isInBackground;
}

void Frame::Focus(bool focused) {
    Lifecycle::Focus(focused);
}

void Frame::RequestQuit() {
    isQuitting = true;
}

bool Frame::IsQuitting() {
    return isQuitting || !Scenes::Failure().empty();
}

void Frame::ShutDown() {
    isQuitting = true;
    Lifecycle::Quit();
    FinishBackgroundWork();
    Scenes::UnloadAll();
    Routines::Forget();
    Lifecycle::FreeMemory();
}

}
