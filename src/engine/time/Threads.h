#pragma once
#include <functional>

#include "engine/events/MainThread.h"

namespace engine {

/// From any thread: runs an action on the main one at the start of a coming frame, in order of posting.
void Post(std::function<void()> action);
/// Runs work on another thread. Quitting waits for it.
void RunInBackground(std::function<void()> work);

}
