#include "engine/events/MainThread.h"

#include <thread>

namespace engine {

namespace {
std::thread::id mainThread = std::this_thread::get_id();
}

void BecomeMainThread() {
    mainThread = std::this_thread::get_id();
}

bool IsMainThread() {
    return std::this_thread::get_id() == mainThread;
}

}
