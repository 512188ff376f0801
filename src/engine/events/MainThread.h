#pragma once

namespace engine {

bool IsMainThread();
/// Makes this one the main thread, before there are others. Otherwise it is the one that made the static
/// objects, and a phone runs the game on another.
void BecomeMainThread();

}
