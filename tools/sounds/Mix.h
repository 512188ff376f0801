#pragma once
#include "Instruments.h"

namespace sounds {

/// What the players hear: effects in mono, music in stereo with the two sides in turn.
struct Recording {
    int channels = 1;
    Samples samples;
};

constexpr double shortestEffect = 0.1, longestEffect = 0.6;  // seconds

/// Plays all parts together and brings them to the level of the house. An effect begins and ends in silence;
/// what still rings at the end of music goes on at its beginning, so that it can be played in a circle.
Recording Mix(const Sound&);

}
