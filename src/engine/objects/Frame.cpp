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

/// One after the other. What a screen asks for follows in the next frame, which the game has in between.
void RunModalScreens() {
    for (const auto& screen : std::exchange(modalScreens, {})) {
        Lifecycle::Pause(true);
        Guarded("a native screen", screen);
        Lifecycle::Pause(false);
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
    Lifecycle::Pause(paused);
}

void Frame::Focus(bool focused) {
    Lifecycle::Focus(focused);
}

void Frame::RequestQuit() {
    isQuitting = true;
}

bool Frame::IsQuitting() {
    return isQuitting;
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
