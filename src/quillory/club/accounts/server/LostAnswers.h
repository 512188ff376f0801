#pragma once
#include "quillory/Quillory.h"

namespace Quillory {

/// What is true of something that a server was asked to do.
enum class Ending {
    Unknown,  ///< nobody can tell at the moment
    Undone,
    Done
};

/// Has a server do what it may do twice: `act` tells whether it has answered so. An answer can be lost
/// although the work was done, and `ask` finds out. What is not done yet may still be on its way, or never
/// have arrived, and is tried once more.
template <class Act, class Ask>
Task<Ending> DoOrAsk(Act act, Ask ask) {
    constexpr int TRIES = 2;
    for (int i = 0; i < TRIES; ++i) {
        if (co_await act()) co_return Ending::Done;
        const Ending truth = co_await ask();
        if (truth != Ending::Undone) co_return truth;
    }
    co_return Ending::Undone;
}

}
