#pragma once
#include <functional>

namespace Quillory {

/// File writes that wait or run: one at a time, in order, on another thread. The end of the game waits for them.
class PendingSaves {
public:
    static void Add(std::function<void()> write);
    /// Returns when all have ended.
    static void Finish();
    /// Those that have not begun never will. Returns when the one under way has ended.
    static void Drop();
};

}
