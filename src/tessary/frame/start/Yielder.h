#pragma once
#include <unordered_map>

#include "engine/time/Routine.h"

namespace Tessary::Shared {

/// The waits that routines share: `co_await Yielder::Wait(0.5f)`.
class Yielder {
public:
    /// The same object for the same length.
    static const engine::SecondsWait& Wait(float seconds) {
        return timeInterval.try_emplace(seconds, engine::SecondsWait{seconds}).first->second;
    }
    static constexpr engine::EndOfFrameWait EndOfFrame{};

private:
    static inline std::unordered_map<float, engine::SecondsWait> timeInterval{100};
};

}
