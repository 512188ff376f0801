#pragma once
#include <functional>
#include <unordered_map>

#include "tessary/Tessary.h"

namespace Tessary::Shared {

/// The waits that routines share: `co_await Yielder::Wait(0.5f)`.
class Yielder {
public:
    /// The same object for the same length.
    static const engine::SecondsWait& Wait(float seconds) {
        return timeInterval.try_emplace(seconds, engine::SecondsWait{seconds}).first->second;
    }
    static constexpr engine::EndOfFrameWait EndOfFrame{};

    // Routines for the caller to run on its own component. They end silently with it.

    /// Without a positive time, it calls back before `Run` returns.
    static Routine Delay(float seconds, Action callback) {
        if (seconds > 0) co_await Wait(seconds);
        callback();
    }
    static Routine WaitUntil(std::function<bool()> predicate, Action callback) {
        co_await engine::Until(std::move(predicate));
        callback();
    }
    static Routine WaitOneFrame(Action callback) {
        co_await engine::NextFrame;
        callback();
    }

private:
    static inline std::unordered_map<float, engine::SecondsWait> timeInterval{100};
};

}
