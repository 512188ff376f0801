#pragma once
#include <functional>

namespace engine {

/// Runs an action on the main thread at the start of a coming frame, in the order of posting. From any thread.
void Post(std::function<void()> action);
/// Runs work on another thread. Quitting waits for it.
void RunInBackground(std::function<void()> work);
bool IsMainThread();

}
