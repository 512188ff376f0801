#include "GameRun.h"

#include <time.h>

#include <algorithm>
#include <stdexcept>

#include "DrawCalls.h"
#include "engine/drawing/Screen.h"
#include "engine/objects/Frame.h"
#include "engine/objects/Scenes.h"
#include "engine/time/Pace.h"
#include "engine/time/Steps.h"
#include "engine/time/Time.h"
#include "quillory/base/saved_data/SavedData.h"
#include "quillory/base/touch/TouchControls.h"

using engine::Frame;
using Quillory::SavedData;
using Tessary::Shared::SceneTransitionManager;

namespace {

/// When the frame had done what it must.
double done = 0;
const engine::AtStep registered{engine::Step::Destruction, [] { done = GameRun::ProcessorSeconds(); }};

}

namespace GameRun {

void Start() {
    if (SceneTransitionManager::Instance) return;
    // So small that it takes no time to fill: without a graphics chip the driver does that with the
    // processor.
    std::string error;
    if (!engine::Window::Open({.size = {320, 180}, .isOffscreen = true}, error))
        throw std::runtime_error(error);
    engine::Time::SetStepped(true);
    SavedData::Clear();
    SavedData::Init(true);
    engine::SceneObject& touches = engine::SceneObject::Create("Touches");
    touches.SetPersistent();
    touches.Add<Quillory::TouchControls>();
    engine::Instantiate(engine::Templates::Load("frame/game-root"));
    Frame::Run(Step);
}

void RunFor(double seconds) {
    for (; seconds > 0; seconds -= Step) Frame::Run(Step);
}

Way Enter(Tessary::Shared::Scene scene) {
    SceneTransitionManager::Instance->LoadScene(scene, false);
    Way way;
    engine::Pace::NextFrame();
    while (SceneTransitionManager::Instance->IsTransitioning()) {
        const double sinceLastFrame = engine::Pace::NextFrame();
        way.seconds += sinceLastFrame;
        const double drawCalls = DrawCalls::Seconds();
        const double length = LengthOfFrame(sinceLastFrame);
        way.longestFrame = std::max(way.longestFrame, length - (DrawCalls::Seconds() - drawCalls));
    }
    return way;
}

void Report(benchmark::State& state, const Way& way) {
    constexpr double LoadingScreen = 1.75;
    state.SetIterationTime(way.seconds - LoadingScreen);
    state.counters["longest_frame_ms"] = way.longestFrame * 1e3;
}

double ProcessorSeconds() {
    timespec now;
    clock_gettime(CLOCK_THREAD_CPUTIME_ID, &now);
    return static_cast<double>(now.tv_sec) + static_cast<double>(now.tv_nsec) * 1e-9;
}

double LengthOfFrame(double seconds) {
    const double start = ProcessorSeconds();
    Frame::Run(seconds);
    return done - start;
}

double LongestFrame(int frames) {
    double longest = 0;
    for (int frame = 0; frame < frames; ++frame) longest = std::max(longest, LengthOfFrame(Step));
    return longest;
}

}
