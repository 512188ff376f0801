#pragma once
#include "Instruments.h"

namespace sounds {

/// What the players hear: music in stereo with the two sides in turn, everything else in mono.
struct Recording {
    int channels = 1;
    Samples samples;
};

/// Seconds. An effect that goes with a movement may last as long as that, and no movement is longer than the
/// last figure.
constexpr double shortestEffect = 0.1, longestEffect = 0.6, longestMovement = 6;

/// Plays all parts together and makes them as loud as the sound's level says. An effect begins and ends in
/// silence; what still rings at the end of a loop goes on at its beginning.
Recording Mix(const Sound&);

}
