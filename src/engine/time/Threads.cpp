#include "engine/time/Threads.h"

#ifdef __GLIBC__
#include <malloc.h>
#endif

#include <condition_variable>
#include <mutex>
#include <thread>
#include <vector>

#include "engine/log/Log.h"
#include "engine/time/BackgroundWork.h"
#include "engine/time/Steps.h"

namespace engine {

namespace {

#ifdef __GLIBC__
/// One heap for all threads: those of their own would each grow to the most that its thread ever held, and
/// stay. Large buffers that come and go lie outside, for good, or they tear holes that are never filled.
constexpr int LargeBuffer = 128 * 1024;
[[maybe_unused]] const bool hasOneHeap = mallopt(M_ARENA_MAX, 1) && mallopt(M_MMAP_THRESHOLD, LargeBuffer);
#endif

std::mutex postMutex;
std::vector<std::function<void()>>& Posted() {
    static auto* posted = new std::vector<std::function<void()>>;
    return *posted;
}

void RunPosted() {
    std::vector<std::function<void()>> actions;
    {
        const std::lock_guard lock(postMutex);
        actions.swap(Posted());
    }
    for (auto& action : actions) Guarded("a posted action", action);
}
const AtStep registered{Step::Messages, &RunPosted};

/// A few threads that live until the end of the game.
class Workers {
public:
    static Workers& Get() {
        static Workers workers;
        return workers;
    }

    void Run(std::function<void()> work) {
        const std::lock_guard lock(mutex);
        ++unfinished;
        waiting.push_back(std::move(work));
        if (idle < waiting.size() && threads.size() < MaximumThreads)
            threads.emplace_back([this] { Serve(); });
        wake.notify_one();
    }

    int Unfinished() {
        const std::lock_guard lock(mutex);
        return unfinished;
    }

    void Finish() {
        std::unique_lock lock(mutex);
        allDone.wait(lock, [this] { return unfinished == 0; });
    }

    ~Workers() {
        Finish();
        {
            const std::lock_guard lock(mutex);
            isEnding = true;
        }
        wake.notify_all();
        for (std::thread& thread : threads) thread.join();
    }

private:
    static constexpr std::size_t MaximumThreads = 8;

    void Serve() {
        std::unique_lock lock(mutex);
        while (true) {
            ++idle;
            wake.wait(lock, [this] { return isEnding || !waiting.empty(); });
            --idle;
            if (waiting.empty()) return;
            auto work = std::move(waiting.front());
            waiting.erase(waiting.begin());
            lock.unlock();
            Guarded("work in the background", work);
            work = nullptr;
            lock.lock();
            if (--unfinished == 0) allDone.notify_all();
        }
    }

    std::mutex mutex;
    std::condition_variable wake;
    std::condition_variable allDone;
    std::vector<std::function<void()>> waiting;
    std::vector<std::thread> threads;
    std::size_t idle = 0;
    int unfinished = 0;
    bool isEnding = false;
};

std::mutex otherWorkMutex;
int otherWork = 0;

}

void Post(std::function<void()> action) {
    const std::lock_guard lock(postMutex);
    Posted().push_back(std::move(action));
}

void RunInBackground(std::function<void()> work) {
    Workers::Get().Run(std::move(work));
}

bool IsWorkUnderWay() {
    {
        const std::lock_guard lock(otherWorkMutex);
        if (otherWork > 0 || Workers::Get().Unfinished() > 0) return true;
    }
    // Looked at last: work that ended just now may have posted its result.
    const std::lock_guard lock(postMutex);
    return !Posted().empty();
}

void FinishBackgroundWork() {
    Workers::Get().Finish();
}

WorkUnderWay::WorkUnderWay() {
    const std::lock_guard lock(otherWorkMutex);
    ++otherWork;
}

WorkUnderWay::~WorkUnderWay() {
    const std::lock_guard lock(otherWorkMutex);
    --otherWork;
}

}
