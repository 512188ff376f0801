#pragma once
#include <time.h>

#include <stdexcept>

#include "engine/objects/Frame.h"
#include "engine/objects/SceneObject.h"
#include "engine/objects/Scenes.h"
#include "engine/time/Time.h"
#include "engine/window/Screen.h"
#include "quillory/base/saved_data/SavedData.h"
#include "quillory/base/touch/TouchControls.h"
#include "tessary/shared/transitions/SceneTransitionManager.h"

/// For measurements of the whole game.
namespace bench {

constexpr double Step = 1 / 60.0;

/// The game of a new player, once for all benchmarks.
inline void StartGame() {
    if (Tessary::Shared::SceneTransitionManager::Instance) return;
    // So small that it takes no time to fill: without a graphics chip the driver does that with the
    // processor.
    std::string error;
    if (!engine::Window::Open({.size = {320, 180}, .isOffscreen = true}, error))
        throw std::runtime_error(error);
    engine::Time::SetStepped(true);
    Quillory::SavedData::Clear();
    Quillory::SavedData::Init(true);
    engine::SceneObject& touches = engine::SceneObject::Create("Touches");
    touches.SetPersistent();
    touches.Add<Quillory::TouchControls>();
    engine::Instantiate(engine::Templates::Load("frame/game-root"));
    engine::Frame::Run(Step);
}

/// Of this thread: others may need the core, too.
inline double ProcessorSeconds() {
    timespec now;
    clock_gettime(CLOCK_THREAD_CPUTIME_ID, &now);
    return static_cast<double>(now.tv_sec) + static_cast<double>(now.tv_nsec) * 1e-9;
}

}
