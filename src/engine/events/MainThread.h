#pragma once

namespace engine {

/// That on which static objects were made, until another one takes over: a phone runs `main` on its own.
bool IsMainThread();
/// Before there are others.
void BecomeMainThread();

}
