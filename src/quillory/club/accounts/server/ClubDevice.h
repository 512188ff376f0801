#pragma once
#include <string>

#include "quillory/Quillory.h"

namespace Quillory {

/// This device as the club's server knows it: its number, its country, and with whose accounts its owner can
/// sign in.
class ClubDevice {
public:
    /// The server knows them by number.
    enum class Providers {
        NONE = 0,
        GOOGLE = 1,
        APPLE = 2,
        LOCAL_GOOGLE_PLAY = 3,
        LOCAL_APPLE = 4,
        AMAZON = 5,
        LOCAL_AMAZON = 6,
        EMAIL_PASS = 9
    };
    /// Of the phone's maker.
    static Providers Provider();
    /// The same while somebody is signed in, in whatever way.
    static Providers CurrentProvider();

    /// Empty until the phone has told it.
    static inline std::string id;
    /// "XX" when nobody has seen where the device is.
    static std::string Country();

    /// Asks the phone, once in a run.
    static Task<> Identify();
    /// Waits for number and country. False when they are too long in coming.
    static Task<bool> IsKnown();
};

}
